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

// Tables that several features read. The tables of items are in player/bag.h.
extern const Table<TableDataSkillInfo> skillTable;
extern const TwoKeyTable<TableDataSkillLevelUp> skillLevelTable;
extern const Table<TableDataSkillList> skillLists; // skills that each class can learn
extern const TwoKeyTable<TableDataBaseRune> runeTable;
extern const Table<TableDataWorldBuff> buffTable;
extern const Table<TableDataStatusID> statTable;
extern const Table<TableDataBaseTitle> titleTable;
extern const Table<TableDataWorldMonster> monsterTable;
extern const Table<TableDataWorldMapRP> spawnTable;
extern const Table<TableDataPortal> portalTable;
extern const Table<TableDataRandomBossRegion> bossRegionTable;
extern const Table<TableDataDropItemGroup> dropGroupTable;
extern const Table<TableDataBaseCastle> castleTable;
extern const Table<TableDataWorldRegion> regionTable;
extern const Table<TableDataSystemVariable> variables;

// Chances and rates in the tables are ten-thousandths.
constexpr int certain = 10'000;
constexpr float whole = certain;

// Returns the price of a revival after `earlier` others. The last row counts for all further ones.
const TableDataRevival& RevivalPrice(int earlier);

} // namespace practice
