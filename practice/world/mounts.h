#pragma once

namespace practice {

struct Player;

// In a field, before buffs: that of his class, and more while he rides.
float RunningSpeed(Player& player);

} // namespace practice
