/*
 * Binds the shared tables to their paths and picks the price row for a revival.
 */
#include "practice/shared_tables.h"

namespace practice {

const Table<TableDataSkillInfo> skillTable("Kestrix/BaseInfo_Skill");
const TwoKeyTable<TableDataSkillLevelUp> skillLevelTable("Kestrix/LevelUpInfo_Skill");
const Table<TableDataSkillList> skillLists("Kestrix/BaseInfo_Character_SkillList");
const TwoKeyTable<TableDataBaseRune> runeTable("Kestrix/RuneID");
const Table<TableDataWorldBuff> buffTable("Common/MMO_Buff");
const Table<TableDataStatusID> statTable("Common/StatusID");
const Table<TableDataBaseTitle> titleTable("Kestrix/BaseInfo_Title");
// Not declared in the header with the others; RevivalPrice hands out its rows.
const Table<TableDataRevival> revivalTable("Kestrix/Revival_Table");
const Table<TableDataWorldMonster> monsterTable("Kestrix/World_Monster");
const Table<TableDataWorldMapRP> spawnTable("Kestrix/World_MapRP");
const Table<TableDataPortal> portalTable("Kestrix/World_Portal");
const Table<TableDataRandomBossRegion> bossRegionTable("Kestrix/Random_Boss_Region");
const Table<TableDataDropItemGroup> dropGroupTable("Kestrix/DropItem_Group");
const Table<TableDataBaseCastle> castleTable("Kestrix/BaseInfo_Castle");
const Table<TableDataWorldRegion> regionTable("Kestrix/World_Region");
const Table<TableDataSystemVariable> variables("Kestrix/System_Variable");

const TableDataRevival& RevivalPrice(int earlier) {
  // The count serves as the last key, so the rows must be numbered from 1 without gaps. With 5
  // rows, `earlier` = 0 gives row 1, 2 gives row 3, and 9 gives row 5 instead of 10.
  return revivalTable.Row(std::min(earlier + 1, revivalTable->GetCount()));
}

} // namespace practice
