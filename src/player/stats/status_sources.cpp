/*
 * Builds the stat sheets for a hero's leader bonus, skill runes, demon form, equipment, passive
 * skills and monster book. Activation clears a sheet before it adds stats from the hero's record
 * and the tables, so the adding functions must come after it and count double when repeated. Runes
 * differ: activation only notes the stats of each selected skill, and they enter the sheet when
 * that skill is registered as active.
 */
#include "player/stats/status_sources.h"

#include "core/helpers/log_mgr.h"
#include "player/account/skill_record.h"
#include "player/items/base_items.h"
#include "player/stats/character_status.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

const TableManager& Tables() {
  return *TableManager::instance;
}

std::string TypeOfSkill(std::int32_t id) {
  const auto* row = Tables().tableDataSkillInfo.GetData(id);
  return row ? row->type : "";
}

// Each VInfo contains the id of a rune and its level.
std::vector<StatV> StatsOfRunes(const std::vector<VInfo>& runes) {
  std::vector<StatV> stats;
  for (const VInfo& rune : runes) {
    if (const auto* row = Tables().tableDataBaseRune.GetData(rune.ID, rune.Value))
      stats.push_back({row->statusID, row->statusValue});
  }
  return stats;
}

// Returns the stats of a passive skill. They come from runes that the skill's level lists, each at rune level
// 1.
std::vector<StatV> StatsOfPassive(const CSkillV& skill) {
  const auto* row = Tables().tableSkillLevelUp.GetData(skill.ID, skill.Lv);
  if (!row) return {};
  std::vector<VInfo> runes;
  for (const auto id : row->runeID) {
    // An id of 0 or less is passed over: the list {12, 0, 15} gives runes 12 and 15.
    if (id > 0) runes.push_back({id, 1});
  }
  return StatsOfRunes(runes);
}

} // namespace

void Status_Leader::Activate(const CharacterStatus& hero, std::int32_t leaderClass) {
  // Leader class 0 means no leader, and clears class and level along with the stats.
  if (leaderClass == 0) return ClearStatusData();
  Activate(hero.ID, hero.Level);
  AddLeaderOption(leaderClass);
}

void Status_Leader::AddLeaderOption(std::int32_t leaderClass) {
  const auto* leader = Tables().tableBaseCharacter.GetData(leaderClass);
  if (!leader) return;
  const auto* skill = Tables().tableSkillLevelUp.GetData(leader->leader_skill_id, 1);
  // The bonus doesn't grow with the hero's level: it comes from skill level 1, or from level 0 if
  // the table has no level 1.
  if (!skill) skill = Tables().tableSkillLevelUp.GetData(leader->leader_skill_id, 0);
  if (skill) return Add(skill->status_id, skill->status_value);
  LogMgr::LogWarning(LogEnum::Default, "[Status_Leader : AddLeaderOption] Not Found Skill Data. ID {0}",
                     leader->leader_skill_id);
}

Status_Rune& Status_Rune::operator=(const Status_Rune& other) {
  Status_Player::operator=(other);
  dicSkillRuneStat = other.dicSkillRuneStat;
  listUseSkill.clear();
  return *this;
}

void Status_Rune::Activate(const CharacterStatus& hero) {
  Activate(hero.ID, hero.Level);
  InitState(hero);
}

void Status_Rune::ClearStatusData() {
  Status_Player::ClearStatusData();
  dicSkillRuneStat.clear();
}

void Status_Rune::InitState(const CharacterStatus& hero) {
  for (const auto& [button, id] : hero.SelectSkills) {
    const auto skill = FindEquipSkill(id, hero);
    if (!skill) continue;
    const auto stats = StatsOfRunes(skill->Rune);
    // The sheet doesn't change here; UpdateStat finds these stats later by skill id. An entry that
    // already exists for the id is kept.
    dicSkillRuneStat.insert({id, {TypeOfSkill(id), stats}});
    // The upgraded form of a skill uses the same runes.
    const auto* row = Tables().tableDataSkillInfo.GetData(id);
    // Skill 10 with a max_skill_id of 11 gets entries under both ids, so registering either one
    // finds the runes.
    if (row && row->max_skill_id > 0)
      dicSkillRuneStat.insert({row->max_skill_id, {TypeOfSkill(row->max_skill_id), stats}});
  }
}

std::shared_ptr<CSkillV> Status_Rune::FindEquipSkill(std::int32_t id, const CharacterStatus& hero) {
  return hero.FindSkill(id);
}

void Status_Rune::RegisterActiveRune(std::int32_t skillId) {
  // Without this test, a second registration would add the stats again, while one removal takes
  // them off only once.
  if (std::ranges::count(listUseSkill, skillId) > 0) return;
  listUseSkill.push_back(skillId);
  UpdateStat(skillId, true);
}

void Status_Rune::UnRegisterActiveRune(std::int32_t skillId) {
  if (std::erase(listUseSkill, skillId) > 0) UpdateStat(skillId, false);
}

void Status_Rune::UpdateStat(std::int32_t skillId, bool isAdd) {
  const auto found = dicSkillRuneStat.find(skillId);
  if (found != dicSkillRuneStat.end()) UpdateRuneStatus(found->second.listStat, isAdd);
}

void Status_Rune::UpdateRuneStatus(std::span<const StatV> stats, bool isAdd) {
  // Removal sends the negated value through the same scaling: for a rate, 500 adds 0.05 and -500
  // takes it off again.
  for (const StatV& stat : stats) Add(stat.ID, isAdd ? stat.Value : -stat.Value);
}

void Status_DemonForm::Activate(const CharacterStatus& hero) {
  Status_Player::Activate(hero);
  for (const auto& skill : hero.Skills) {
    if (TypeOfSkill(skill->ID) == "passive_transform") AddDemonformStatusData(*skill);
  }
}

void Status_DemonForm::Activate(const std::vector<CSPACKET_STATUS_INFO>& stats) {
  // Clearing has to come first, because the base call below stores a lifetime from the list, and a
  // later clear would wipe it.
  ClearStatusData();
  Status_Player::Activate(stats);
  if (!stats.empty()) isActiveDemonForm = true;
}

void Status_DemonForm::ClearStatusData() {
  Status_Player::ClearStatusData();
  demonform_lifeTime = 0;
}

void Status_DemonForm::AddDemonformStatusData(const CSkillV& skill) {
  Add(StatsOfPassive(skill));
}

void Status_DemonForm::UpdateAbilityStatusData(std::int32_t id, float value, float rate) {
  using enum StatusOptionType;
  constexpr std::pair<StatusOptionType, Status_Info_Player::Field> ownStats[] = {
      {DEMONFORM_ATTACK_SPEED, &Status_Info_Player::attackSpeed},
      {DEMONFORM_MOVE_SPEED, &Status_Info_Player::moveSpeed},
      {DEMONFORM_ATK_DMG, &Status_Info_Player::attackDamage_addRate},
      {DEMONFORM_CRI_ATK_DMG, &Status_Info_Player::minCriticalDamage},
      {DEMONFORM_CRI_ATK_DMG, &Status_Info_Player::maxCriticalDamage},
      {DEMONFORM_CRI_CHANCE, &Status_Info_Player::criticalChance},
  };
  // The base handles the ordinary stats. It has no fields for the ids in ownStats, so nothing is
  // added twice.
  Status_Player::UpdateAbilityStatusData(id, value, rate);
  const auto* row = Tables().tableDataStatusID.GetData(id);
  if (!row) return;
  const auto given = static_cast<StatusOptionType>(id);
  if (given == DEMONFORM_LIFETIME) demonform_lifeTime = value;
  // The loop doesn't stop at a match, because DEMONFORM_CRI_ATK_DMG has two rows: as a rate, 1000
  // raises both the lowest and the greatest critical damage by 0.1.
  for (const auto& [stat, field] : ownStats) {
    if (stat == given) status.*field += Scaled(*row, value, rate);
  }
}

void Status_Item::Activate(const CharacterStatus& hero) {
  Activate(hero.ID, hero.Level);
  for (const auto& item : hero.Equip) AddItemStatusData(*item);
}

void Status_Item::AddItemStatusData(const BaseEquipItem& item) {
  const StatV main = item.MainAbility.value_or(StatV{});
  if (static_cast<ItemKind>(item.EquipType) == ItemKind::WEAPON) {
    // Weapon damage skips the stat table, so it isn't scaled. Maxdamage is added in full and not
    // as a margin: values of 50 and 80 add 50 to the lowest and 80 to the greatest damage.
    status.minAttackDamage += main.Value;
    status.maxAttackDamage += item.Maxdamage;
  } else if (main.ID > 0) {
    Add(main.ID, main.Value);
  }
  Add(item.Abilitys);
  for (const RStatV& option : item.RandomAbility) {
    if (option.ID > 0) Add(option.ID, option.Value);
  }
  for (const VInfoInt& jewel : item.Jewels) {
    if (const auto* gem = Tables().tableDataUpgradeItem.GetData(jewel.ID))
      Add(gem->option_type, gem->option_value);
  }
  Add(item.Attribute.ID, item.Attribute.Value);
}

void Status_Skill_Passive::Activate(const CharacterStatus& hero) {
  Status_Player::Activate(hero);
  InitState(hero);
}

void Status_Skill_Passive::InitState(const CharacterStatus& hero) {
  AddPassiveSkill(hero.Skills);
}

void Status_Skill_Passive::AddPassiveSkill(const std::vector<std::shared_ptr<CSkillV>>& skills) {
  for (const auto& skill : skills) {
    // Passives of the type passive_transform are left to Status_DemonForm, so the two sources
    // don't count the same skill.
    if (TypeOfSkill(skill->ID) == "passive_character") Add(StatsOfPassive(*skill));
  }
}

void Status_MonsterBook::Activate(const CharacterStatus& hero) {
  Status_Player::Activate(hero);
  InitState(hero);
}

void Status_MonsterBook::InitState(const CharacterStatus& hero) {
  // These stats come straight from the hero's record, so no skill or rune row has to be looked up;
  // the stat table still decides how they are scaled.
  Add(hero.MonsterBookStats);
}
