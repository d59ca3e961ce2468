#pragma once
#include <array>
#include <cstdint>
#include <string>

struct TableDataWorld_BossRaid;
struct TableDataWorld_BossRaidLocalize;
struct TimeLeft;

// Looks up data about raids in the tables, and formats times.

enum class RaidDungeonType : std::int32_t { None, SealStone, Event };

// Returns null if the dungeon has no row.
const TableDataWorld_BossRaid* RaidRow(std::int32_t dungeon);
// Returns the ids of the gadgets that are the dungeon's seal stones; 0 for an empty place.
std::array<std::int32_t, 4> SwitchesOf(const TableDataWorld_BossRaid& dungeon);
bool HasSealStones(const TableDataWorld_BossRaid& dungeon);

// The texts of the raid where the hero is. `WordsOfRaid` returns null if he isn't in a raid. `SayInRaid`
// shows one of the texts over the fight.
const TableDataWorld_BossRaidLocalize* WordsOfRaid();
void SayInRaid(std::string TableDataWorld_BossRaidLocalize::* words);

// Returns a text such as "09:58", and "00 : 00" at the end.
std::string DungeonTimeText(const TimeLeft& left);
