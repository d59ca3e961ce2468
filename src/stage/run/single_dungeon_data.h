#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "player/stats/character_status.h"
#include "protocol/wire/packet.h"

template <class T>
class Kind;
class StatusData;

enum class SingleDungeonType : std::int32_t {
  NONE = 0,
  STORY = 1,
  TRIALTOWER = 2,
  SEALSTONE = 3,
  HEROCOMBAT = 4,
  DAYDUNGEON = 5,
  TUTORIAL = 9,
  MINE = 10,
  PVP = 11,
  CASTLE_AUCTION = 15,
  BOSS_EVENT = 16,
  SEVER_BATTLE = 17,
};

// What the client knows of single play.
// Not built yet.
class SingleDungeonData : public Component {
 public:
  static inline Ref<SingleDungeonData> instance;

  static void Describe(Kind<SingleDungeonData>&) {}
  void OnCreate() override { instance = *this; }

  void PacketProcess(const std::shared_ptr<ReceivePacket>& /*packet*/) {}
  void SetDungeonContentsType(SingleDungeonType type) { contentType = type; }

  std::int32_t PlayStage = 0; // the newest stage of the story
  std::map<std::string, std::int32_t> PlayStageDic; // by the class of hero, in decimal

  // The heroes of both sides are known by nickname and class.
  using Team = OrderedMap<std::string, std::shared_ptr<StatusData>>;
  void InitTeamPlayerStatus(int index, const CharacterStatus& info, const std::string& nick_name,
                            bool isSetLeaderOption, int leaderId);
  void InitTeamEnemyStatus(int index, const CharacterStatus& info, const std::string& nick_name,
                           bool isSetLeaderOption, int leaderId);
  std::shared_ptr<StatusData> GetTeamCharacterStatusData(const std::string& key) const;
  std::shared_ptr<StatusData> GetTeamEnemyStatusData(const std::string& key) const;
  const CharacterStatus* GetCharacterStatus(const std::string& key) const;
  std::shared_ptr<CSkillV> FindTeamEquipSkill(const std::string& key, std::int32_t skillId) const;
  std::shared_ptr<CSkillV> FindTeamEquipSkill_PveEnemy(std::int32_t charType, std::int32_t skillId) const;
  void SetCharacterData_Tutorial() {}

  Team dicStatus, dicEnemyStatus;
  std::vector<CharacterStatus> pve_listEnemyStatusData; // the heroes of the arena's rival
  std::vector<CharacterStatus> listMyStatusData; // the heroes in the stage
  SingleDungeonType contentType = SingleDungeonType::NONE;
};
