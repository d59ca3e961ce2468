#pragma once
#include <cstdint>
#include <map>

namespace practice {

struct Hero;
struct Player;
struct WorldGuest;
class WorldService;

// What he can do has changed with his mounts or costumes, or because he has got on or off.
void TellStrength(WorldService& world, WorldGuest& guest);
// What the chosen mount gives a hero, by stat: on foot, where he fights, a part of what it gives its rider.
void AddMount(std::map<std::int32_t, float>& sums, const Hero& hero);
// Of all that he owns, together.
std::uint32_t MountLevels(Hero& hero);
// In a field, before buffs: that of his class, and more while he rides.
float RunningSpeed(Player& player);

} // namespace practice
