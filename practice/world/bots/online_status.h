#pragma once
#include "practice/world_service.h"

// Players and bots that are online. Friends and guild are notified when one of them signs in.
namespace practice {

bool IsOnline(WorldService& world, Player& player);
std::uint64_t LastSeen(Player& player); // seconds since 1970

} // namespace practice
