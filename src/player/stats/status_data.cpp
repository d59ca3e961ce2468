/*
 * Fills and switches the sheets from which StatusData calculates its totals. A hero comes either
 * from the stat-window message (TCP) or from his record (WEB), and a switch between the two clears
 * what the other mode left. TakeHero sets identity, runes and an empty leader sheet for both, so a
 * leader's bonus must be activated afterwards. Monsters get a record of their own instead.
 */
#include "player/stats/status_data.h"

#include "core/helpers/log_mgr.h"
#include "engine/base/number.h"
#include "protocol/hero/skills.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

void StatusData::Activate(const Receive_Hero_StatWindow_AllInfos& window, const CharacterStatus& hero) {
  // Must run before TakeHero, because clearing depends on the unit type that is still stored.
  if (status_data_type == eStatusData_Type::WEB) ClearBaseStatusData();
  status_data_type = eStatusData_Type::TCP;
  TakeHero(hero, UnitDataType::PLAYER, "", 0);
  baseStatus.Activate(unitID, unitLevel, window.info);
  itemStatus.Activate(window.listItem);
  etcStatus.Activate(window.listEtc);
  buffStatus.Activate(window.listBuff);
  demonformStatus.Activate(hero);
  // Comes last, since the body stats are totals over base, items and bonuses, and the mode decides
  // which sources count.
  DeriveFromBody();
}

void StatusData::DeriveFromBody() {
  // Only whole points count: a strength of 57.9 is passed on as 57.
  const auto whole = Truncate<std::int32_t, float>;
  baseStatus.CalculateBodyStat(unitID, whole(GetStrength()), whole(GetDexterity()), whole(GetIntelligence()),
                               whole(GetVital()), baseStatus.correction_max_atk,
                               baseStatus.correction_max_cri);
}

StatusData StatusData::With(const Status_Item& equipment, const CharacterStatus& hero) const {
  StatusData trial;
  // Unit type and mode must be set before DeriveFromBody, or Sum would find no source and return
  // 0. Runes, leader and demon form stay empty in the trial, and the level comes with the copied
  // base.
  trial.unitType = UnitDataType::PLAYER;
  trial.status_data_type = eStatusData_Type::TCP;
  trial.unitID = hero.ID;
  trial.baseStatus = baseStatus;
  trial.etcStatus = etcStatus;
  trial.itemStatus = equipment;
  trial.DeriveFromBody();
  return trial;
}

void StatusData::Activate(const CharacterStatus& hero, UnitDataType type, std::string name,
                          std::int32_t uniqueId) {
  if (status_data_type == eStatusData_Type::TCP) ClearStatusData();
  status_data_type = eStatusData_Type::WEB;
  TakeHero(hero, type, std::move(name), uniqueId);
  // New sheets, so that a second activation in the same mode doesn't build on the values of the
  // first.
  baseStatus = {};
  baseStatus.Activate(unitID, unitLevel, hero.StatusAbility);
  buffStatus = {};
  buffStatus.Activate(hero);
  demonformStatus = {};
  demonformStatus.Activate(hero);
}

void StatusData::TakeHero(const CharacterStatus& hero, UnitDataType type, std::string name,
                          std::int32_t uniqueId) {
  originStatus = hero;
  uniqueUnitID = uniqueId;
  unitID = hero.ID;
  unitLevel = hero.Level;
  unitType = type;
  unitName = std::move(name);
  totalPower_Server = hero.TotalPower;
  runeStatus = {};
  runeStatus.Activate(hero);
  leaderStatus = {};
}

void StatusData::Activate_Monster(std::int32_t monsterId, std::int32_t level, UnitDataType type) {
  // An object that has served a hero or an AI player keeps its state and can't become a monster.
  if (IsHero() || unitType == UnitDataType::AI_PLAYER) {
    return LogMgr::LogWarning(LogEnum::Default, "Activate_Monster - type Error");
  }
  const auto* row = TableManager::instance->tableMonsterInfo.GetData(monsterId);
  if (!row) LogMgr::LogWarning(LogEnum::Default, "Monster {} has no stats", monsterId);
  status_data_type = eStatusData_Type::NONE;
  unitID = monsterId;
  unitLevel = row ? row->level : level;
  unitType = type;
  // The record is created even without a table row, so getters that ask Other() still find one.
  unitStatus = Status_Unit_Monster();
  unitStatus->Activate(unitID, unitLevel);
}

void StatusData::Activate_LeaderOption(const CharacterStatus& hero, std::int32_t leaderClass) {
  // Class 0 leaves the sheet as it is; Deactive_LeaderOption is what removes an earlier bonus.
  if (leaderClass != 0 && (IsHero() || unitType == UnitDataType::AI_PLAYER))
    leaderStatus.Activate(hero, leaderClass);
}

void StatusData::ClearBaseStatusData() {
  if (!IsHero()) return;
  baseStatus.ClearStatusData();
  itemStatus.ClearStatusData();
  etcStatus.ClearStatusData();
  runeStatus.ClearStatusData();
  leaderStatus.ClearStatusData();
}

void StatusData::ClearStatusData() {
  if (!IsHero()) return;
  ClearBaseStatusData();
  demonformStatus.ClearStatusData();
  buffStatus.ClearStatusData();
}

void StatusData::UpdateBaseStatusData(std::int32_t str, std::int32_t dex, std::int32_t intel,
                                      std::int32_t vit) {
  if (status_data_type == eStatusData_Type::NONE) return;
  baseStatus.UpdateBaseStatusData(str, dex, intel, vit);
  // Must follow the update, because the totals read the new base values. The zeros mean that
  // nothing is added to them.
  CalculateAddBodyStat(0, 0, 0, 0);
}

void StatusData::CalculateBodyStat(float str, float dex, float intel, float vit) {
  if (status_data_type != eStatusData_Type::NONE)
    baseStatus.CalculateBodyStat(originStatus.ID, str, dex, intel, vit);
}

// The arguments are additions to the present totals: with a strength of 120, passing 5 calculates
// with 125. CalculateBodyStat takes the final numbers instead.
void StatusData::CalculateAddBodyStat(float str, float dex, float intel, float vit) {
  CalculateBodyStat(GetStrength() + str, GetDexterity() + dex, GetIntelligence() + intel, GetVital() + vit);
}
