#pragma once
#include <cstdint>
#include <optional>

#include "protocol/wire/packet.h"

struct Refusal {
  WorldMap_CM_Protocol request;
  std::int32_t error;
};

// Returns the request that the message refuses, or `nullopt` if the message isn't a refusal.
std::optional<Refusal> RefusedRequest(const ReceivePacket& message);
