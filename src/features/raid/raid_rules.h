#pragma once
#include <array>
#include <cstdint>
#include <string>

struct TableDataWorld_BossRaid;
struct TableDataWorld_BossRaidLocalize;
struct TimeLeft;

// What windows of raids ask of the tables, and how they write time.

enum class RaidDungeonType : std::int32_t { None, SealStone, Event };

// None for an id without a row.
const TableDataWorld_BossRaid* RaidRow(std::int32_t dungeon);
// The gadgets that are its seal stones; 0 for a place without one.
std::array<std::int32_t, 4> SwitchesOf(const TableDataWorld_BossRaid& dungeon);
bool HasSealStones(const TableDataWorld_BossRaid& dungeon);

// In the raid in which the hero is: its texts, or none elsewhere, and one of them over the fight.
const TableDataWorld_BossRaidLocalize* WordsOfRaid();
void SayInRaid(std::string TableDataWorld_BossRaidLocalize::* words);

// "09:58", and "00 : 00" at the end.
std::string DungeonTimeText(const TimeLeft& left);
