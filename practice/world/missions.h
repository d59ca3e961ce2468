#pragma once
#include "practice/world_service.h"

// Missions of a day, a week or a month, and achievements.
namespace practice {

// An advertisement for that mission was watched.
void CountAd(WorldService& world, Player& player, std::int32_t mission);

} // namespace practice
