#pragma once
#include "practice/player/tables.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/rows/system_tables.h"

namespace practice {

// Those that several features read. The tables of items go with the bag.
extern const Table<TableDataSkillInfo> skillTable;
extern const TwoKeyTable<TableDataSkillLevelUp> skillLevelTable;
extern const Table<TableDataSkillList> skillLists; // who learns them
extern const TwoKeyTable<TableDataBaseRune> runeTable;
extern const Table<TableDataWorldBuff> buffTable;
extern const Table<TableDataBaseTitle> titleTable;
extern const Table<TableDataWorldMonster> monsterTable;
extern const Table<TableDataWorldMapRP> spawnTable;
extern const Table<TableDataPortal> portalTable;
extern const Table<TableDataRandomBossRegion> bossRegionTable;
extern const Table<TableDataDropItemGroup> dropGroupTable;
extern const Table<TableDataBaseCastle> castleTable;
extern const Table<TableDataWorldRegion> regionTable;
extern const Table<TableDataSystemVariable> variables;

// The tables give chances and rates in ten-thousandths.
constexpr int certain = 10'000;
constexpr float whole = certain;

// The price of a revival after so many others; the last one holds for all that follow.
const TableDataRevival& RevivalPrice(int earlier);

} // namespace practice
