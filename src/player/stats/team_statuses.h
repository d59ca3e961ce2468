#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/ordered_map.h"
#include "player/stats/character_status.h"

class StatusData;

// The heroes of both sides of a stage, as the server has described them at its start. They are known by
// nickname and class.
class TeamStatuses {
 public:
  using Team = OrderedMap<std::string, std::shared_ptr<StatusData>>;
  using Stats = std::vector<CSPACKET_STATUS_INFO>;
  using Skills = std::vector<CSPACKET_SKILLINFO>;

  static TeamStatuses& instance();

  // With runes and books, which the list of skills drops when it is merged.
  static void Teach(CharacterStatus& hero, const Skills& skills);

  void InitTeamPlayerStatus(const std::vector<std::pair<std::string, CharacterStatus>>& infos,
                            bool isSetLeaderOption);
  void InitTeamPlayerStatus(int index, const CharacterStatus& info, const std::string& nick_name,
                            bool isSetLeaderOption, int leaderId);
  void InitTeamEnemyStatus(int index, const CharacterStatus& info, const std::string& nick_name,
                           bool isSetLeaderOption, int leaderId);
  void SetEnemyStatusData(std::int32_t type, const Stats& listCharStatus, const Skills& listSkill);
  void ClearTeamStatus() { dicStatus.clear(); }

  // None for somebody who isn't there.
  std::shared_ptr<StatusData> GetTeamCharacterStatusData(const std::string& key) const;
  std::shared_ptr<StatusData> GetTeamEnemyStatusData(const std::string& key) const;
  const CharacterStatus* GetCharacterStatus(const std::string& key) const;
  std::shared_ptr<CSkillV> FindTeamEquipSkill(const std::string& key, std::int32_t skillId) const;
  std::shared_ptr<CSkillV> FindTeamEquipSkill_PveEnemy(std::int32_t charType, std::int32_t skillId) const;

  Team dicStatus, dicEnemyStatus;
  std::vector<CharacterStatus> pve_listEnemyStatusData; // the heroes of the arena's rival
};
