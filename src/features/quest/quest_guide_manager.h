#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "player/account/quest_info.h"
#include "world/hero/autopilot_status.h"

template <class T>
class Kind;
class UI_UseSkillTutorial;
struct Receive_Item_Use;

struct PathGoTo;
enum class QuestTitleType : std::int32_t;

// Not built yet.
struct QuestNodeInfo {
  std::int32_t PreQuestID = 0;
  std::shared_ptr<QuestInfo> qinfo;
};

// Not built yet.
class QuestGuideManager : public Component {
 public:
  static inline Ref<QuestGuideManager> instance;

  static void Describe(Kind<QuestGuideManager>&) {}
  void OnCreate() override;

  std::int32_t GetCurrent_MainQuestID() const { return -1; }
  bool IsCompleteQuest(std::int32_t /*questId*/) const { return false; }
  // Whether the mission window lists it as rewarded.
  bool IsReward_Mission(int /*id*/) const { return false; }
  bool GetWaitResponseServer() const { return false; }
  void Naigation_Stop(eSTATUSPLAYER_AUTOPILOT /*reason*/, int /*questId*/, bool /*returnToNpc*/,
                      bool /*forced*/) {}
  // True when he sets out (quest_walks.cpp).
  bool Call_PathFind(const PathGoTo& goal);
  void Call_PathFind_Auto(int questId);
  void FuncPortalEnterAfter_AutoStart();
  Routine AutoPilot_Player();
  static QuestTitleType GetQuestTitleType(std::int32_t _questID);
  void Request_Quest_DirectMove(std::int32_t /*questId*/) {}
  // The quest that an NPC offers or rewards now, if any.
  std::shared_ptr<QuestInfo> NPCPossible_QuestID(std::int32_t /*npcId*/) const { return {}; }
  void UpdateFirstNPC_Alarm() {}
  // What follows when the player has reached a level.
  void GuestPalyer_LevelUP(int /*level*/) {}
  void Call_Display_Episode(int /*questId*/) {}
  void LevelUP_FX(int /*level*/) {}
  void Call_UnlockMessage(int /*questId*/, int /*level*/) {}
  void UpdateSortQuest(bool /*redraws*/) {}
  void Refresh_LocalPlayerLevel(int /*level*/) {}
  void ResetQuestWarpAfter_AutoStart() {}
  void SetQuestWarpAfter_AutoStart(bool /*start*/, std::int32_t /*questId*/) {}
  void FuncQuestWarpAfter_AutoStart(bool /*start*/) {}
  bool GetWarpEnterAfter_AutoStart() const { return false; }
  void SetWarpEnterAfter_AutoStart(bool /*start*/) {}
  void ResetUserForceGoto() {}
  // Quests that are done lead to the next one by themselves.
  void SetCheatWorking(bool on) { isCheatWorking = on; }
  // None while the player doesn't follow that quest.
  std::shared_ptr<QuestInfo> GetCurrentQuestInfo(std::int32_t /*questId*/) const { return {}; }
  std::shared_ptr<QuestNodeInfo> FindQuest_ID(std::int32_t /*_questID*/) const { return {}; }
  void Exception_ShowGuideUI(bool /*value*/, std::int32_t /*questId*/) {}
  std::int32_t GetQuest_RepeatType(std::int32_t /*questId*/) const { return 0; }
  void Request_QuestComplete(std::int32_t /*questId*/, QuestType /*type*/, std::int32_t /*npcId*/) {}

  bool isCheatWorking = false;
  Ref<UI_UseSkillTutorial> useSkillTutorial; // while it runs
  void Reset() {}
  void Init_MMO(int /*level*/, bool /*isField*/) {}
  void Request_QuestInfo(bool _PortalEnterAfter_AutoStart, bool);
  void SetWaitResponseServer(bool /*waits*/) {}
  void ReceivedQuest_ScrollItem(const Receive_Item_Use&) {}
  std::shared_ptr<QuestInfo> FindScroll_ID(std::int32_t /*questId*/) const { return {}; }
  float AutoPilot_DelayTime() const { return 0.3f; }
};
