#pragma once
#include <cstdint>
#include <map>

namespace practice {

struct Hero;
struct Player;

// What the chosen mount gives a hero on foot, where he fights, by stat.
void AddMount(std::map<std::int32_t, float>& sums, const Hero& hero);
// Of all that he owns, together.
std::uint32_t MountLevels(Hero& hero);
// In a field, before buffs: that of his class, and more while he rides.
float RunningSpeed(Player& player);

} // namespace practice
