#pragma once
#include "practice/world_service.h"

// Missions of a day, a week or a month, and achievements.
namespace practice {

// Call this when the player has watched an advertisement for that mission.
void CountAd(WorldService& world, Player& player, std::int32_t mission);

} // namespace practice
