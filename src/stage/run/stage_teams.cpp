#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "protocol/guild/guild_war.h"
#include "stage/run/single_dungeon_data.h"

namespace {

void Enlist(SingleDungeonData::Team& team, int index, const CharacterStatus& info,
            const std::string& nickName, int leaderId) {
  const auto status = std::make_shared<StatusData>();
  status->Activate(info, UnitDataType::PLAYER, nickName, index);
  if (leaderId != 0) status->Activate_LeaderOption(info, leaderId);
  team[nickName + std::to_string(index)] = status;
}

std::shared_ptr<StatusData> Member(const SingleDungeonData::Team& team, const std::string& key) {
  const auto found = team.find(key);
  return found != team.end() ? found->second : nullptr;
}

const std::string& OwnNickname() {
  return UserInfo::instance().Account().NickName;
}

} // namespace

void SingleDungeonData::SetCharacterData(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& sInfo,
                                         const Stats& listCharStatus, const Skills& listSkill) {
  CharacterStatus hero;
  hero.SetInfo(sInfo);
  hero.SelectSkills = CharacterStatus(sInfo).SelectSkills; // or his buttons would be empty
  hero.SetCharacterExpInfo(sInfo.nTotalExp);
  SetCharacterData(hero, listCharStatus, listSkill, false);

  // The result counts on from the lobby's record, which has no experience, and after a replay an old level.
  CharacterStatus* listed = GetCharacterStatus(hero.ID);
  if (!listed) return;
  listed->Level = hero.Level;
  listed->SetCharacterExpInfo(sInfo.nTotalExp);
}

void SingleDungeonData::SetCharacterData(CharacterStatus& data, const Stats& listCharStatus,
                                         const Skills& listSkill, bool isSetLeaderOption) {
  data.SetCharcterAbilitys(listCharStatus);
  data.SetCharacterSkillList(listSkill);
  InitTeamPlayerStatus({{OwnNickname(), data}}, isSetLeaderOption);
}

void SingleDungeonData::SetCharacterData_Guild(const CSPACKET_Guild_Battle_Member& data) {
  SetCharacterStatus(CharacterStatus(data));
  InitTeamPlayerStatus({{OwnNickname(), CharacterStatus(data)}}, false);
}

void SingleDungeonData::InitTeamPlayerStatus(
    const std::vector<std::pair<std::string, CharacterStatus>>& infos, bool isSetLeaderOption) {
  const auto leader =
      std::ranges::find_if(infos, [](const auto& info) { return info.second.charleader == 1; });
  const int leaderId = leader != infos.end() ? leader->second.ID : 0;
  for (const auto& [nickname, hero] : infos)
    InitTeamPlayerStatus(hero.ID, hero, nickname, isSetLeaderOption, leaderId);
}

void SingleDungeonData::InitTeamPlayerStatus(int index, const CharacterStatus& info,
                                             const std::string& nick_name, bool isSetLeaderOption,
                                             int leaderId) {
  Enlist(dicStatus, index, info, nick_name, isSetLeaderOption ? leaderId : 0);
}

void SingleDungeonData::InitTeamEnemyStatus(int index, const CharacterStatus& info,
                                            const std::string& nick_name, bool isSetLeaderOption,
                                            int leaderId) {
  Enlist(dicEnemyStatus, index, info, nick_name, isSetLeaderOption ? leaderId : 0);
}

void SingleDungeonData::SetEnemyStatusData(std::int32_t type, const Stats& listCharStatus,
                                           const Skills& listSkill) {
  const auto rival = std::ranges::find(pve_listEnemyStatusData, type, &CharacterStatus::ID);
  if (rival == pve_listEnemyStatusData.end()) return;
  rival->SetCharcterAbilitys(listCharStatus);
  rival->SetCharacterSkillList(listSkill);
}

std::shared_ptr<StatusData> SingleDungeonData::GetTeamCharacterStatusData(const std::string& key) const {
  return Member(dicStatus, key);
}

std::shared_ptr<StatusData> SingleDungeonData::GetTeamEnemyStatusData(const std::string& key) const {
  return Member(dicEnemyStatus, key);
}

const CharacterStatus* SingleDungeonData::GetCharacterStatus(const std::string& key) const {
  const auto status = Member(dicStatus, key);
  return status ? &status->originStatus : nullptr;
}

std::shared_ptr<CSkillV> SingleDungeonData::FindTeamEquipSkill(const std::string& key,
                                                               std::int32_t skillId) const {
  const CharacterStatus* hero = GetCharacterStatus(key);
  return hero ? hero->FindSkill(skillId) : nullptr;
}

std::shared_ptr<CSkillV> SingleDungeonData::FindTeamEquipSkill_PveEnemy(std::int32_t charType,
                                                                        std::int32_t skillId) const {
  for (const CharacterStatus& rival : pve_listEnemyStatusData) {
    if (auto skill = rival.ID == charType ? rival.FindSkill(skillId) : nullptr) return skill;
  }
  return {};
}
