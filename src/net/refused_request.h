#pragma once
#include <optional>

#include "protocol/wire/packet.h"

// Which request the server refuses with that message, if it does.
std::optional<WorldMap_CM_Protocol> RefusedRequest(const ReceivePacket& message);
