#pragma once
#include <cstdint>
#include <map>
#include <optional>

namespace practice {

struct Hero;
struct Place;
struct Player;
struct WorldClient;
class WorldService;

// Sends the hero's power and health. Call this after a change of his mounts or costumes, and when he gets on
// or off.
void SendStrength(WorldService& world, WorldClient& client);
// Adds the stats of all the hero's mounts: those of the mount that he rides completely, and a part of the
// others.
void AddMounts(std::map<std::int32_t, float>& sums, const Hero& hero, bool isRiding);
// Returns true if the hero has the mount that this item summons, or `nullopt` if the item summons none.
std::optional<bool> HasMountOf(Hero& hero, std::int32_t item);
// Returns the sum of the levels of all the hero's mounts, including the levels of their lower grades.
std::uint32_t MountLevels(Hero& hero);
// Returns the player's running speed in a field without buffs: that of the hero's class, or a higher one
// while he rides. A bot that follows a player has that player's speed.
float RunningSpeed(Player& player);
void SendSpeed(WorldService& world, Place& place, Player& player); // to everybody in the place

} // namespace practice
