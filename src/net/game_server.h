#pragma once
#include "net/server_connector.h"

// Returns the connection to the game server. It exists until the program ends.
ServerConnector& GameServer();
