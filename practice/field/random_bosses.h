#pragma once
#include <cstdint>
#include <memory>

struct TableDataRandomBossRegion;

namespace practice {

struct Place;
struct Player;
class WorldService;
class ZoneMonster;

// Returns true if such a boss is visiting the region and still lives in the player's world. The boss then
// stays until a player who sets out now has had time to find him.
bool AwaitsHunter(WorldService& world, const Player& player, std::int32_t region, std::int32_t monster);

// Returns true for a boss that visits a field and is announced to players of that level.
bool IsAnnouncedTo(const ZoneMonster& monster, const Player& player);

// Lets a bot attack the visiting boss while a player to whom the boss is announced fights it. Returns the
// seconds to wait before the next call, or 0 if there is nothing to do for the bot.
double HelpAgainstVisitor(WorldService& world, Place& place, Player& person);

// Returns the boss that a row of the table sends to a field now and then. It doesn't come back once it is
// dead.
std::shared_ptr<ZoneMonster> MakeRandomBoss(const TableDataRandomBossRegion& row);

} // namespace practice
