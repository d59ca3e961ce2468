/*
 * Fills the stat sheet of one source and derives damage and other stats from the four body stats.
 * Most values pass through Add, which scales and stores them by way of UpdateAbilityStatusData;
 * that function is virtual, so a subclass can handle further ids. Class and level must be set
 * before CalculateBodyStat, since the level picks table rows. The calculation has a fixed order:
 * convert the body stats, spread the lowest damage into the greatest and, for Status_Base, add the
 * class stats.
 */
#include "player/stats/status_player.h"

#include "core/helpers/log_mgr.h"
#include "engine/scene/field.h"
#include "player/stats/character_status.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

using enum StatusOptionType;

constexpr std::int32_t IdOf(StatusOptionType stat) {
  return static_cast<std::int32_t>(stat);
}

const TableDataStatusID* StatRow(std::int32_t id) {
  return TableManager::instance->tableDataStatusID.GetData(id);
}

} // namespace

void Status_Player::Activate(const CharacterStatus& hero) {
  Activate(hero.ID, hero.Level);
}

void Status_Player::Activate(std::int32_t classId, std::int32_t heroLevel) {
  ID = classId;
  level = heroLevel;
  Activate();
}

void Status_Player::Activate(const std::vector<CSPACKET_STATUS_INFO>& stats) {
  // Class and level stay as they were, unlike in ClearStatusData. A stat that occurs twice in the
  // list is summed.
  Activate();
  for (const auto& stat : stats) Add(stat.status_id, stat.value);
}

void Status_Player::Activate(std::int32_t classId, std::int32_t heroLevel,
                             const OrderedMap<std::int32_t, float>& stats) {
  Activate(classId, heroLevel);
  for (const auto& [id, value] : stats) Add(id, value);
}

void Status_Player::ClearStatusData() {
  ID = level = 0;
  status.ClearData();
}

float Status_Player::Scaled(const TableDataStatusID& stat, float value, float rate) {
  // A rate of 500 ten-thousandths becomes 0.05, while a plain value of 500 stays 500.
  return stat.type == "rate" ? value * rate : value;
}

void Status_Player::Add(std::span<const StatV> stats) {
  for (const StatV& stat : stats) Add(stat.ID, stat.Value);
}

void Status_Player::UpdateAbilityStatusData(std::int32_t id, float value, float rate) {
  const auto* stat = StatRow(id);
  if (!stat) return;
  if (const auto field = Status_Info_Player::FieldOf(id)) status.*field += Scaled(*stat, value, rate);
  // The maps get the value unscaled, and AddToMaps goes by the row's reference_id where the field
  // goes by the id itself.
  AddToMaps(*stat, value);
}

void Status_Player::SetAbilityStatusData(std::int32_t id, float value, float rate) {
  const auto* stat = StatRow(id);
  if (!stat || id == IdOf(HP_REGEN_TIME)) return;
  if (const auto field = Status_Info_Player::FieldOf(id)) status.*field = Scaled(*stat, value, rate);
  AddToMaps(*stat, value);
}

void Status_Player::AddToMaps(const TableDataStatusID& stat, float value) {
  if (Status_Info_Player::IsAttribute(stat.reference_id)) AttributeSetting(stat, value);
  if (Status_Info_Player::IsCondition(stat.reference_id)) ConditionSetting(stat.reference_id, value);
}

void Status_Player::AttributeSetting(const TableDataStatusID& stat, float value) {
  const auto key = stat.reference_id - TableDataAttribute::statOffset;
  const auto* attribute = TableManager::instance->tableDataAttribute.GetData(key);
  if (!attribute) {
    LogMgr::LogWarning(
        LogEnum::Default,
        "Status_Player - UpdateAbilityStatusData - tableDataAttribute is null - ID : {0} / Value : {1}", key,
        value);
    return;
  }
  AttributeData& entry = status.attributeData[key];
  // Graded gets the sum of the old points and the new value, so the entry is rebuilt from the
  // total instead of being added to.
  entry = AttributeData::Graded(*attribute, stat, entry.Point + value);
}

const AttributeData* Status_Player::GetAttributeValue(std::int32_t id) const {
  const auto found = status.attributeData.find(id);
  return found == status.attributeData.end() ? nullptr : &found->second;
}

float Status_Player::GetConditionData(std::int32_t id) const {
  const auto found = status.conditionData.find(id);
  return found == status.conditionData.end() ? 0 : found->second;
}

void Status_Player::ConvertBodyStats(std::int32_t classId, float str, float dex, float intel, float vit) {
  // The body stats stay on the sheet, but option stats added before this are lost, so they have to
  // be added after the calculation.
  status.ClearOptionData();
  const auto& table = TableManager::instance->tableDataStatusPoint;
  const auto* strength = table.GetData(classId, IdOf(STR_VALUE));
  const std::pair<StatusOptionType, float> body[] = {
      {STR_VALUE, str}, {DEX_VALUE, dex}, {INT_VALUE, intel}, {VIT_VALUE, vit}};
  float damage = 0;
  for (const auto& [stat, points] : body) {
    const auto* row = table.GetData(classId, IdOf(stat));
    const std::size_t given = row ? std::min(row->target_Id.size(), row->target_value.size()) : 0;
    // Each body stat raises as many other stats as the row of strength lists.
    const std::size_t wanted = strength ? strength->target_Id.size() : given;
    if (classId != 0 && (!row || given < wanted)) {
      LogMgr::LogWarning(LogEnum::Default, "The stat-point row {} of class {} is missing or short",
                         IdOf(stat), classId);
    }
    // If strength lists 3 targets, a row with 5 gives its first 3, and a row with 2 gives both and
    // is reported unless the class is 0. Without a strength row, each row is used in full.
    for (std::size_t i = 0; i < std::min(given, wanted); ++i)
      Add(row->target_Id[i], row->target_value[i] * points);
    // Ten points at an atk_value of 2 and twenty at 0.5 make 20 + 10 = 30 damage.
    if (row) damage += row->atk_value * points;
  }
  status.minAttackDamage += damage;
}

// The lowest values must be final here. With a lowest damage of 100 and an attack of 20, a
// greatest damage of 0 becomes 120; a critical of 5000 counts as 0.5. A second call would add
// everything again.
void Status_Player::SpreadDamage(float attack, float critical) {
  status.maxAttackDamage += status.minAttackDamage + attack;
  status.maxCriticalDamage += status.minCriticalDamage + critical * perTenThousand;
}

void Status_Player::SpreadDamageByLevel(std::int32_t classId) {
  const auto* row = TableManager::instance->tableStatusInfo.GetData(classId, level);
  SpreadDamage(row ? row->status.maxAttackDamage : 0, row ? row->status.maxCriticalDamage : 0);
}

void Status_Base::Activate(std::int32_t classId, std::int32_t heroLevel,
                           const CSPACKET_HERO_STATWINDOW_ALLINFO& body) {
  const auto total = [&body](std::uint16_t own, std::size_t i) {
    return static_cast<std::int32_t>(own + body.nUserBuyStat[i] + body.user_select_stat[i]);
  };
  // The total of a hero with 20 strength of his own, 5 bought and 3 selected is 28.
  Activate(classId, heroLevel);
  UpdateBaseStatusData(total(body.strength, 0), total(body.dexterity, 1), total(body.intelligence, 2),
                       total(body.vital, 3));
  correction_max_atk = body.max_attack_damage;
  correction_max_cri = body.max_critical_attack;
}

void Status_Base::UpdateBaseStatusData(std::int32_t str, std::int32_t dex, std::int32_t intel,
                                       std::int32_t vit) {
  status.ClearData();
  Add(IdOf(STR_VALUE), str);
  Add(IdOf(DEX_VALUE), dex);
  Add(IdOf(INT_VALUE), intel);
  Add(IdOf(VIT_VALUE), vit);
}

void Status_Base::CalculateBodyStat(std::int32_t unitID, std::int32_t str, std::int32_t dex,
                                    std::int32_t intel, std::int32_t vit, std::int32_t maxDamageCorrection,
                                    std::int32_t maxCriticalCorrection) {
  DeriveFromBody(unitID, str, dex, intel, vit);
  SpreadDamage(maxDamageCorrection, maxCriticalCorrection);
  // Class stats come after the spread, so one that raises the lowest damage isn't carried over to
  // the greatest.
  AddClassStats(unitID);
}

void Status_Base::CalculateBodyStat(std::int32_t unitID, float str, float dex, float intel, float vit) {
  DeriveFromBody(unitID, str, dex, intel, vit);
  SpreadDamageByLevel(unitID);
  AddClassStats(unitID);
}

void Status_Base::DeriveFromBody(std::int32_t classId, float str, float dex, float intel, float vit) {
  ConvertBodyStats(classId, str, dex, intel, vit);
  // This has to happen before the damage is spread, so that flat attack damage raises the greatest
  // damage too.
  status.minAttackDamage += status.attackDamage;
}

void Status_Base::AddClassStats(std::int32_t classId) {
  if (const auto* row = TableManager::instance->tableStatusInfo.GetData(classId, level)) {
    Add(IdOf(PK_ATTACK), row->pvp_attack_rate);
    Add(IdOf(PK_DEFENCE), row->pvp_defence_rate);
  }
  if (const auto* row = TableManager::instance->tableBaseCharacter.GetData(classId)) {
    Add(row->default_status_id, row->default_status_value);
  }
}

void Status_Unit_Player::Activate(const CharacterStatus& hero) {
  // The qualified name calls the base version directly; a plain Activate(hero) would call this
  // override again without end.
  Status_Player::Activate(hero);
  InitState(hero);
}

void Status_Unit_Player::InitState(const CharacterStatus& hero) {
  Add(hero.Stats);
}

float Status_Unit_Player::CalculateBodyStat(std::int32_t unitID, float str, float dex, float intel,
                                            float vit) {
  // Unlike Status_Base, this leaves attackDamage out of the lowest damage and adds no class stats.
  ConvertBodyStats(unitID, str, dex, intel, vit);
  SpreadDamageByLevel(unitID);
  return status.minAttackDamage;
}
