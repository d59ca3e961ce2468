/*
 * Turns the player's own hero into a tutorial hero with level 1, a fixed power and skills chosen
 * by class. SetCharacterData_Tutorial drives it all: it overwrites the current character's record,
 * hands that record over as a team of one under the player's nickname, and then has
 * SettingTutorialStatusData compute the stats. That last step reads the team's statuses, so it has
 * to follow InitTeamPlayerStatus.
 */
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

struct LentSkills {
  std::int32_t onButton;
  std::array<std::int32_t, 3> mastered;
  std::int32_t demonBlood; // makes the demon form stronger than the hero
};

const std::map<E_CHARACTER, LentSkills> lentSkills{
    {E_CHARACTER::LONG_SWARD, {3112, {6110, 6111, 6112}, 1015}},
    {E_CHARACTER::Macho, {3313, {6210, 6211, 6212}, 1215}},
    {E_CHARACTER::BOW, {3401, {6310, 6311, 6312}, 1415}},
    {E_CHARACTER::SORCERER, {3513, {6410, 6411, 6412}, 1615}}};
constexpr std::int32_t masteredLevel = 10, tutorialPower = 1000;

} // namespace

void SingleDungeonData::SetCharacterData_Tutorial() {
  UserInfo& user = UserInfo::instance();
  // This is a reference, so the writes below change the account's record itself and not a copy.
  CharacterStatus& hero = user.GetCurrentCharacterStatus();
  hero.ID = user.Account().LeaderCharater;
  hero.Level = 1;
  hero.TotalPower = tutorialPower;
  // A class without lent skills keeps the skills that it already has.
  if (const E_CHARACTER type{hero.ID}; lentSkills.contains(type)) {
    hero.Skills = CreateTutorialAllSkill(type);
    hero.SelectSkills = TutorialEquipSkillData(type);
  }
  SetCharacterStatus(hero);
  TeamStatuses::instance().InitTeamPlayerStatus({{user.Account().NickName, hero}}, false);
  SettingTutorialStatusData();
}

// The skill on the button comes first, at level 1, then the mastered ones. LONG_SWARD gets 3112 at
// level 1, and 6110, 6111 and 6112 at level 10.
std::vector<std::shared_ptr<CSkillV>> SingleDungeonData::CreateTutorialAllSkill(E_CHARACTER type) {
  if (!lentSkills.contains(type)) return {};
  const LentSkills& lent = lentSkills.at(type);
  std::vector skills{CreateTutorialMakeSkill(lent.onButton, 1)};
  for (const auto id : lent.mastered) skills.push_back(CreateTutorialMakeSkill(id, masteredLevel));
  return skills;
}

std::shared_ptr<CSkillV> SingleDungeonData::CreateTutorialMakeSkill(std::int32_t skillId, std::int32_t lv) {
  auto skill = std::make_shared<CSkillV>(skillId, lv);
  const auto* row = TableManager::instance->tableSkillLevelUp.GetData(skillId, lv);
  if (!row) return skill;
  // Only positive ids are added as runes.
  for (const auto rune : row->runeID) {
    if (rune > 0) skill->Rune.push_back({.ID = rune});
  }
  return skill;
}

OrderedMap<std::string, std::int32_t> SingleDungeonData::TutorialEquipSkillData(E_CHARACTER type) {
  if (!lentSkills.contains(type)) return {};
  // The button has to name a skill that CreateTutorialAllSkill also hands out, so both read
  // onButton.
  return {{"0", lentSkills.at(type).onButton}};
}

void SingleDungeonData::SettingTutorialStatusData() {
  for (const auto& [key, status] : TeamStatuses::instance().dicStatus) {
    const auto* row =
        status ? TableManager::instance->tableStatusInfo.GetData(status->unitID, status->unitLevel) : nullptr;
    // Skips empty entries and those without a stat row for their id and level.
    if (!row) continue;
    status->baseStatus.Activate(status->unitID, status->unitLevel);
    status->baseStatus.UpdateBaseStatusData(row->strength, row->dexterity, row->intelligence, row->vital);
    status->CalculateBodyStat(row->strength, row->dexterity, row->intelligence, row->vital);
    if (const auto lent = lentSkills.find(E_CHARACTER{status->unitID}); lent != lentSkills.end())
      status->demonformStatus.AddDemonformStatusData(*CreateTutorialMakeSkill(lent->second.demonBlood, 1));
  }
}
