#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/ordered_map.h"
#include "player/stats/character_status.h"

class StatusData;

// The heroes of both sides of a stage, as the server has sent them at its start. Keys consist of nickname and
// class.
class TeamStatuses {
 public:
  using Team = OrderedMap<std::string, std::shared_ptr<StatusData>>;
  using Stats = std::vector<CSPACKET_STATUS_INFO>;
  using Skills = std::vector<CSPACKET_SKILLINFO>;

  static TeamStatuses& instance();

  // Gives the hero these skills with their runes and books, which SetCharacterSkillList alone leaves out.
  static void Teach(CharacterStatus& hero, const Skills& skills);

  void InitTeamPlayerStatus(const std::vector<std::pair<std::string, CharacterStatus>>& infos,
                            bool isSetLeaderOption);
  void InitTeamPlayerStatus(int index, const CharacterStatus& info, const std::string& nickName,
                            bool isSetLeaderOption, int leaderId);
  void InitTeamEnemyStatus(int index, const CharacterStatus& info, const std::string& nickName,
                           bool isSetLeaderOption, int leaderId);
  void SetEnemyStatusData(std::int32_t type, const Stats& listCharStatus, const Skills& listSkill);
  void ClearTeamStatus() { dicStatus.clear(); }

  // These return null if there is no such hero.
  std::shared_ptr<StatusData> GetTeamCharacterStatusData(const std::string& key) const;
  std::shared_ptr<StatusData> GetTeamEnemyStatusData(const std::string& key) const;
  const CharacterStatus* GetCharacterStatus(const std::string& key) const;
  std::shared_ptr<CSkillV> FindTeamEquipSkill(const std::string& key, std::int32_t skillId) const;
  std::shared_ptr<CSkillV> FindTeamEquipSkill_PveEnemy(std::int32_t charType, std::int32_t skillId) const;

  Team dicStatus, dicEnemyStatus;
  std::vector<CharacterStatus> pve_listEnemyStatusData; // heroes of the opponent in the arena
};
