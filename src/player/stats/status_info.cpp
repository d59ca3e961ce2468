/*
 * Holds a simpler set of stats that is filled directly from table rows, and rolls damage and orb
 * drops from it. Items add to the values, while a monster's row replaces them. StatusInfoData adds
 * identity, level and experience, and loads a monster's row when it is initialized. ItemInfoData
 * only notes the starting weapon of a class.
 */
#include "player/stats/status_info.h"

#include "core/helpers/log_mgr.h"
#include "player/stats/unit_data_type.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

// Adds to what is there, so the same item can count repeatedly: 3 pieces with 20 health each add
// 60. A negative count takes them off again.
void StatusInfo::UpdateStatusData(const TableDataItemInfo& item, std::int32_t count) {
  const auto times = static_cast<float>(count);
  healthPoint += times * item.healthPoint;
  staminaPoint += times * item.staminaPoint;
  manaPoint += times * item.manaPoint;
  minAttackDamage += times * item.minAttackPower;
  maxAttackDamage += times * item.maxAttackPower;
  criticalChance += times * item.criticalChance;
  minCriticalDamage += times * item.minCriticalPower;
  maxCriticalDamage += times * item.maxCriticalPower;
  defencePoint += times * item.defencePoint;
  moveSpeed += times * item.moveSpeed;
  attackSpeed += times * item.attackSpeed;
  resistFire += times * item.resistFire;
  resistIce += times * item.resistIce;
  resistLightning += times * item.resistLightning;
  resistPoison += times * item.resistPoison;
}

// Ignores the item and replaces the damage range with a fixed one.
void StatusInfo::UpdateStatusData(const TableDataBaseItem&) {
  minAttackDamage = 30;
  maxAttackDamage = 50;
}

// Assigns instead of adding, so loading a row twice doesn't double anything. Fields that aren't
// named here keep their values.
void StatusInfo::UpdateStatusData(const TableDataMonsterInfo& monster) {
  minAttackDamage = monster.minAttackDamage;
  maxAttackDamage = monster.maxAttackDamage;
  healthPoint = monster.healthPoint;
  defencePoint = monster.defencePoint;
  lst_dropOrb = monster.lst_orbInfo;
  attribute = monster.attribute;
}

float StatusInfo::GetBaseDamage() const {
  return Random(minAttackDamage, maxAttackDamage);
}

float StatusInfo::GetCriticalDamage() const {
  return Random(minCriticalDamage, maxCriticalDamage);
}

bool StatusInfo::GetOrbDrop(std::int32_t index) const {
  // The index is checked before the list is read. A chance of 3 passes on rolls from 0 to 3, and a
  // chance of 0 would still pass on a roll of 0.
  return index >= 0 && index < std::ssize(lst_dropOrb) &&
         lst_dropOrb[index].chance >= static_cast<float>(Random(0, 10));
}

std::int32_t StatusInfo::GetOrbIndex() const {
  std::vector<std::int32_t> passed;
  for (std::int32_t i = 0; i < std::ssize(lst_dropOrb); ++i) {
    // Each orb gets its own roll, so several can pass. Those with a chance of 0 are skipped first,
    // because GetOrbDrop could let them through.
    if (lst_dropOrb[i].chance != 0 && GetOrbDrop(i)) passed.push_back(lst_dropOrb[i].id);
  }
  // Picks one of the passed orbs regardless of their chances. The upper bound must be exclusive
  // here: with two orbs, only places 0 and 1 exist.
  if (!passed.empty()) return passed[Random(0, static_cast<int>(passed.size()))];
  LogMgr::Log(LogEnum::Default, "No orb has passed its roll");
  return 0;
}

std::int32_t StatusInfo::GetOrbMount(std::int32_t id) const {
  const auto* orb = GetOrbInfo(id);
  return orb ? orb->power() : 0;
}

// Returns the first orb with this id, or null. The pointer is only valid until the list changes,
// as when another monster's row is loaded.
const DropOrbInfo* StatusInfo::GetOrbInfo(std::int32_t id) const {
  const auto found = std::ranges::find(lst_dropOrb, id, &DropOrbInfo::id);
  return found == lst_dropOrb.end() ? nullptr : &*found;
}

void StatusInfoData::Initialize(std::int32_t index, std::int32_t level, std::int32_t unitType) {
  const auto type = static_cast<UnitDataType>(unitType);
  if (type != UnitDataType::PLAYER && type != UnitDataType::AI_PLAYER) UpdateMonsterStatus(index, level);
}

void StatusInfoData::UpdateMonsterStatus(std::int32_t index, std::int32_t level) {
  // Id and level are stored before the lookup, so they are set even if the monster has no row.
  unitId = index;
  unitLevel = level;
  if (const auto* row = TableManager::instance->tableMonsterInfo.GetData(index))
    return UpdateStatusData(*row);
  LogMgr::LogWarning(LogEnum::Default, "Monster {} has no stats", index);
}

std::int64_t StatusInfoData::GetNextLevelExp() const {
  const auto* row = TableManager::instance->tableLevelExp.GetData(0);
  if (!row) return 0;
  const auto place = unitLevel - 1;
  // Level 1 reads place 0. A level outside the list or the limit gives -1, which AddExp takes as
  // the sign to stop.
  return place >= 0 && place < levelLimit && place < std::ssize(row->levelList) ? row->levelList[place] : -1;
}

void StatusInfoData::AddExp(std::int32_t exp) {
  const auto needed = GetNextLevelExp();
  if (needed == -1) return;
  experience += exp;
  // The threshold must be exceeded: with 100 needed, 100 points keep the level and 101 raise it.
  // One call raises it by one level at most, however large `exp` is.
  if (needed < experience) LevelUp();
}

void StatusInfoData::LevelUp() {
  if (++unitLevel > levelLimit) return;
  LogMgr::Log(LogEnum::Default, "LEVEL UP {0}", unitLevel);
  StatusInitialize();
}

void ItemInfoData::Initialize(std::int32_t classId, std::int32_t level) {
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(classId);
  // An unknown class leaves the present weapon and level unchanged.
  if (!row) return;
  itemIndex = row->baseWeaponIndex;
  itemLevel = level;
}
