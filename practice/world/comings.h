#pragma once
#include "practice/world_service.h"

// Who is there. His friends and his guild hear of it when somebody comes online.
namespace practice {

bool IsOnline(WorldService& world, const Player& player);
std::uint64_t LastSeen(Player& player); // in seconds since 1970

} // namespace practice
