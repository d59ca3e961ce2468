#pragma once
#include "protocol/wire/packet.h"

// Every message of the game server and its client.
const MessageTable& WorldMessages();
