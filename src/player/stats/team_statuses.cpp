/*
 * Builds the fight stats of both teams and answers lookups by hero key. Enlist fills dicStatus or
 * dicEnemyStatus, and Member reads them. Arena opponents are kept apart in pve_listEnemyStatusData
 * as plain records, which SetEnemyStatusData updates and FindTeamEquipSkill_PveEnemy searches by
 * class instead of by key.
 */
#include "player/stats/team_statuses.h"

#include "player/account/skill_record.h"
#include "player/items/conversions.h"
#include "player/stats/status_data.h"
#include "protocol/hero/hero_records.h"

namespace {

// The key is nickname plus index: "Ana" with index 3 is stored as "Ana3". Enlisting the same pair
// again replaces the entry, while holders of the old pointer keep the old object.
void Enlist(TeamStatuses::Team& team, int index, const CharacterStatus& info, const std::string& nickName,
            int leaderId) {
  const auto status = std::make_shared<StatusData>();
  status->Activate(info, UnitDataType::PLAYER, nickName, index);
  // 0 stands for no leader, either because the caller switched the option off or because nobody in
  // the team leads.
  if (leaderId != 0) status->Activate_LeaderOption(info, leaderId);
  team[nickName + std::to_string(index)] = status;
}

// Uses find because operator[] would insert an empty entry for an unknown key.
std::shared_ptr<StatusData> Member(const TeamStatuses::Team& team, const std::string& key) {
  const auto found = team.find(key);
  return found != team.end() ? found->second : nullptr;
}

} // namespace

TeamStatuses& TeamStatuses::instance() {
  static TeamStatuses teams;
  return teams;
}

// The list goes in first, so that the loop works on the hero's new skills. It overwrites them in
// place through the shared pointer; a skill that FindSkill doesn't return is skipped.
void TeamStatuses::Teach(CharacterStatus& hero, const Skills& skills) {
  hero.SetCharacterSkillList(skills);
  for (const auto& skill : skills) {
    if (const auto learnt = hero.FindSkill(static_cast<std::int32_t>(skill.skillID)))
      *learnt = CommonMethod::Converter_SkillInfo(skill);
  }
}

// The first hero with charleader 1 gives his ID to the whole team: if IDs 1, 2 and 4 come in and 2
// leads, all three get leader 2. Heroes already in dicStatus stay there, so call ClearTeamStatus
// first for a fresh team.
void TeamStatuses::InitTeamPlayerStatus(const std::vector<std::pair<std::string, CharacterStatus>>& infos,
                                        bool isSetLeaderOption) {
  const auto leader =
      std::ranges::find_if(infos, [](const auto& info) { return info.second.charleader == 1; });
  const int leaderId = leader != infos.end() ? leader->second.ID : 0;
  for (const auto& [nickname, hero] : infos)
    InitTeamPlayerStatus(hero.ID, hero, nickname, isSetLeaderOption, leaderId);
}

void TeamStatuses::InitTeamPlayerStatus(int index, const CharacterStatus& info, const std::string& nickName,
                                        bool isSetLeaderOption, int leaderId) {
  Enlist(dicStatus, index, info, nickName, isSetLeaderOption ? leaderId : 0);
}

void TeamStatuses::InitTeamEnemyStatus(int index, const CharacterStatus& info, const std::string& nickName,
                                       bool isSetLeaderOption, int leaderId) {
  Enlist(dicEnemyStatus, index, info, nickName, isSetLeaderOption ? leaderId : 0);
}

// The opponent must already be in the list: an unknown class is ignored, not added.
void TeamStatuses::SetEnemyStatusData(std::int32_t type, const Stats& listCharStatus,
                                      const Skills& listSkill) {
  const auto rival = std::ranges::find(pve_listEnemyStatusData, type, &CharacterStatus::ID);
  if (rival == pve_listEnemyStatusData.end()) return;
  rival->SetCharcterAbilitys(listCharStatus);
  Teach(*rival, listSkill);
}

std::shared_ptr<StatusData> TeamStatuses::GetTeamCharacterStatusData(const std::string& key) const {
  return Member(dicStatus, key);
}

std::shared_ptr<StatusData> TeamStatuses::GetTeamEnemyStatusData(const std::string& key) const {
  return Member(dicEnemyStatus, key);
}

// The pointer leads into the StatusData that the map holds. Don't keep it: clearing the team or
// enlisting the hero again can destroy its target.
const CharacterStatus* TeamStatuses::GetCharacterStatus(const std::string& key) const {
  const auto status = Member(dicStatus, key);
  return status ? &status->originStatus : nullptr;
}

std::shared_ptr<CSkillV> TeamStatuses::FindTeamEquipSkill(const std::string& key,
                                                          std::int32_t skillId) const {
  const CharacterStatus* hero = GetCharacterStatus(key);
  return hero ? hero->FindSkill(skillId) : nullptr;
}

std::shared_ptr<CSkillV> TeamStatuses::FindTeamEquipSkill_PveEnemy(std::int32_t charType,
                                                                   std::int32_t skillId) const {
  // A match on class without the skill doesn't end the search, so a later entry of the same class
  // can still supply it.
  for (const CharacterStatus& rival : pve_listEnemyStatusData) {
    if (auto skill = rival.ID == charType ? rival.FindSkill(skillId) : nullptr) return skill;
  }
  return {};
}
