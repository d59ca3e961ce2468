/*
 * Builds a team in memory and writes it into the shared data that a stage uses. Record derives a
 * hero's stats and skills from his class, the level and the skill tables, and Create calls it for
 * the account, each hero and each rival. The order in Create matters: the old team goes first, the
 * shared data is filled next, and the new CharacterManager and the HUD start last, when the data
 * is complete. The tables have to be loaded before either method is called.
 */
#include "app/showrooms/training_team.h"

#include "combat/team/character_manager.h"
#include "combat/team/soul_manager.h"
#include "engine/scene/scene.h"
#include "hud/ui_user_info.h"
#include "player/account/played_stage.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/stats/team_statuses.h"
#include "protocol/guild/guild_war_records.h"
#include "stage/arena/pve_data.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"

namespace {

constexpr int buttonSkill = 1; // skillType of skills that can be put on buttons
// Limits SelectSkills. A hero learns further button skills too, but they get no button.
constexpr std::size_t skillButtons = 5;

void DismissTeam() {
  if (!CharacterManager::instance) return;
  // The old heroes of both sides go before their manager, and an entry may be null. They must be
  // gone at once, because Create makes the next team in the same call.
  for (const auto* side : {&CharacterManager::dic_characters, &CharacterManager::dic_enemyCharacters}) {
    for (const auto& [key, hero] : *side) {
      if (hero) hero->DestroyNow();
    }
  }
  CharacterManager::instance->Object().DestroyNow();
}

} // namespace

CharacterStatus TrainingTeam::Record(E_CHARACTER heroClass) const {
  CharacterStatus record(static_cast<std::int32_t>(heroClass));
  record.Level = level;
  record.JobStep = jobStep;
  // Stats that a server would send, per level: least and most damage, health, and defence.
  constexpr std::pair<std::int32_t, float> stats[] = {{202, 4}, {203, 6}, {206, 100}, {207, 0.5f}};
  // Added to the level, so that low levels still have usable stats: health is 100 * 6 = 600 at
  // level 1 and 100 * 15 = 1500 at level 10.
  constexpr int headStart = 5;
  for (const auto& [id, step] : stats)
    record.StatusAbility[id] = step * static_cast<float>(headStart + level);
  for (const auto* row : TableManager::instance->tableDataSkillList.GetDatas()) {
    const auto* skill = TableManager::instance->tableDataSkillInfo.GetData(row->reference_id);
    // The table holds the class as text, hence the conversion. Rows above grade 1 are skipped; a
    // higher grade is reached through skillGrade below.
    if (row->jobID != std::to_string(record.ID) || skill->skill_grade > 1) continue;
    // Grades of a skill have consecutive ids: with skillGrade 3, a button skill with reference_id
    // 500 becomes 502. Other skills keep their id.
    const std::int32_t id = row->reference_id + (row->skillType == buttonSkill ? skillGrade - 1 : 0);
    record.Skills.push_back(std::make_shared<CSkillV>(id, 1));
    // The key is the number of skills chosen so far, as text, so the buttons are filled in table
    // order from "0" to "4".
    if (row->skillType == buttonSkill && record.SelectSkills.size() < skillButtons)
      record.SelectSkills.try_emplace(std::to_string(record.SelectSkills.size()), id);
  }
  return record;
}

CharacterManager& TrainingTeam::Create() const {
  DismissTeam();
  PlayedStage::type = stageType;
  CommonMethod::sceneName = ActiveScene(); // or the stage would count as the field that was loaded last
  UserInfo& user = UserInfo::instance();
  RES_INIT& account = user.Account();
  account.NickName = "Trainee";
  // at() throws if there are no heroes, before the unchecked heroes[0] below is reached. The old
  // team is already gone by then.
  account.LeaderCharater = PVE_Data::control_char_type = static_cast<std::int32_t>(heroes.at(0));
  user.UpdateUnitData(std::make_shared<CharacterStatus>(Record(heroes[0])));

  TeamStatuses& teams = TeamStatuses::instance();
  teams.dicStatus.clear();
  for (const E_CHARACTER heroClass : heroes) {
    const CharacterStatus record = Record(heroClass);
    teams.InitTeamPlayerStatus(record.ID, record, account.NickName, false, 0);
  }
  auto& positions = PVE_Data::player_start_position;
  // Writes each place, so that a smaller team doesn't inherit heroes from a larger one: places
  // beyond the last hero become 0.
  for (std::size_t place = 0; place < positions.size(); ++place)
    positions[place] = place < heroes.size() ? static_cast<std::int32_t>(heroes[place]) : 0;

  PVE_Data::pve_enemy_nick_name = "Rival";
  teams.pve_listEnemyStatusData.clear();
  for (const E_CHARACTER heroClass : rivals) teams.pve_listEnemyStatusData.push_back(Record(heroClass));
  // Made anew even without rivals, so that no opponent of an earlier guild war remains. Of several
  // rivals, just the first goes in here.
  user.attack_guild_war_enemy = std::make_shared<RES_GUILDWAR_ENEMY_ATTACK_START>();
  if (!rivals.empty())
    user.attack_guild_war_enemy->Character = std::make_shared<CharacterStatus>(Record(rivals[0]));

  auto& team = NewObject("CharacterManager").Add<CharacterManager>();
  // The character that an existing SoulManager knew was destroyed above, so it is given the new
  // one.
  if (SoulManager::instance) SoulManager::instance->Swap(team.GetCurrentCharacter());
  // In a stage, this object starts together with the team, and shows both portraits then.
  if (UI_UserInfo::instance) UI_UserInfo::instance->OnStart();
  return team;
}
