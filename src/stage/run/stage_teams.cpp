#include "player/stats/status_data.h"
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

} // namespace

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
