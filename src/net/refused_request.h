#pragma once
#include <cstdint>
#include <optional>

#include "protocol/wire/packet.h"

struct Refusal {
  WorldMap_CM_Protocol request;
  std::int32_t error;
};

// Which request the server refuses with that message, if it does.
std::optional<Refusal> RefusedRequest(const ReceivePacket& message);
