#pragma once
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "player/stats/character_status.h"
#include "protocol/wire/packet.h"
#include "stage/run/stage_info.h"
#include "tables/rows/kinds/single_dungeon_type.h"
#include "tables/rows/kinds/value_info.h"

template <class T>
class Kind;
enum class E_CHARACTER : std::int32_t;
enum class E_StageEventType : std::int32_t;
struct CSPACKET_CHARACTERLIST_CHARINFO;
struct Receive_Basic_Info_Combat;
struct Receive_Basic_Info_Endless;
struct Receive_Basic_Info_Grow;
struct Receive_Basic_Info_Memory;
struct Receive_Basic_Info_Week;
struct Receive_Guild_War_Battle_Start;
struct Receive_RegionWarp;

// The client's data about single play. Also handles the server's messages there. It exists until the client
// is closed.
class SingleDungeonData : public Component {
 public:
  using Stats = std::vector<CSPACKET_STATUS_INFO>;
  using Skills = std::vector<CSPACKET_SKILLINFO>;

  static SingleDungeonData& instance(); // created on first use
  static void Describe(Kind<SingleDungeonData>&) {}

  // Messages and requests (single_packets.cpp).
  void SetDungeonContentsType(SingleDungeonType type) { contentType = lobby = type; }
  void PacketProcess(const std::shared_ptr<ReceivePacket>& packet);
  void SendCheckinPacket() const;
  // Requests the data of the game mode. The answer opens its lobby.
  void RequestDungeonInfo();
  static std::string_view LobbyScene(SingleDungeonType content); // "" if the game mode has no lobby
  // Changes to another game mode that the open lobby offers. Calls `then` when its entries are known.
  void TurnTo(SingleDungeonType content, std::function<void()> then);
  // Returns the player to the town or field.
  void RegionWarp(const Receive_RegionWarp& warp);
  static void UpdateCharacterList(const std::vector<CSPACKET_CHARACTERLIST_CHARINFO>& list,
                                  std::uint32_t lastCharacter, const std::string& nickname);

  // The data with which each game mode begins (single_dungeon_data.cpp).
  void InitStoryInfo(const Receive_Basic_Info_Grow& reply);
  void InitWeekInfo(const Receive_Basic_Info_Week& reply);
  void InitEndlessInfo(const Receive_Basic_Info_Endless& reply);
  void InitMemoryInfo(const Receive_Basic_Info_Memory& reply);
  void InitCombatInfo(const Receive_Basic_Info_Combat& reply);

  // The player's heroes, one of each class. Pointers to them are valid until the list changes.
  void SetCharacterStatus(CharacterStatus data);
  void SetCharacterStatus(std::span<const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO> data);
  void ClearMyStatusData() { listMyStatusData.clear(); }
  CharacterStatus* GetCharacterStatus(std::int32_t charType);
  CharacterStatus* FindPartner() { return GetCharacterStatus(static_cast<std::int32_t>(subCharacter_idx)); }

  // The player's heroes in a stage (stage_teams.cpp).
  void SetCharacterData(const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO& sInfo, const Stats& listCharStatus,
                        const Skills& listSkill);
  void SetCharacterData(CharacterStatus& data, const Stats& listCharStatus, const Skills& listSkill,
                        bool isSetLeaderOption);
  void SetCharacterData_Guild(const CSPACKET_Guild_Battle_Member& data);

  // The tutorial's hero, whom the client creates without the server (tutorial_team.cpp).
  void SetCharacterData_Tutorial();
  static std::vector<std::shared_ptr<CSkillV>> CreateTutorialAllSkill(E_CHARACTER type);
  static std::shared_ptr<CSkillV> CreateTutorialMakeSkill(std::int32_t skillId, std::int32_t lv);
  static OrderedMap<std::string, std::int32_t> TutorialEquipSkillData(E_CHARACTER type);
  void SettingTutorialStatusData();

  SingleDungeonType contentType = SingleDungeonType::NONE;
  SingleDungeonType lobby = SingleDungeonType::NONE; // the game mode from whose lobby the player has started
  std::vector<CharacterStatus> listMyStatusData;
  std::uint64_t dungeonStartToken = 0; // identifies the running stage when its result is sent

  // The story.
  std::int64_t subCharacter_idx = 0; // the partner's class, 0 for none
  std::optional<StageInfo> clearStageInfo; // last result, until the map has shown it
  std::int32_t nextStageId = 0; // stage that follows the last finished one
  bool isSettingNextStage = false;
  std::int32_t CurrentStage = 0; // stage that was started last
  std::int32_t PlayStage = 0; // last stage that the player may enter
  // the last stage whose conversation each class has seen; the key is the class's id as a string
  std::map<std::string, std::int32_t> PlayStageDic;
  std::vector<StageInfo> Stage;
  std::vector<VInfo> ThemeReward; // themes whose reward has been taken

  bool sceneChange = false; // the player is returning to the world

 private:
  // numbers of the last change to another game mode that was requested, and that was answered
  int lastTurn = 0, lastAnswered = 0;
  void AddMemories();
  Routine RegionWarpRoutine(Receive_RegionWarp warp);
};

namespace CommonMethod {

SingleDungeonType GetSingleDungeonType(E_StageEventType stage);

} // namespace CommonMethod
