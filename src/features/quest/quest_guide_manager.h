#pragma once
#include <memory>
#include <unordered_set>
#include <vector>

#include "engine/base/ordered_map.h"
#include "features/quest/quest_hint.h"
#include "features/quest/quest_lessons.h"
#include "features/quest/quest_tree.h"
#include "player/account/autopilot_status.h"
#include "world/travel/quest_guide.h"

template <class T>
class Kind;
class NPC_LobbyController;
struct PathGoTo;
struct RES_QuestInfoDataContainer;
struct Receive_Item_Use;
struct Receive_Quest_Complete;
struct Receive_Quest_GiveUp;
struct Receive_Quest_Grade_Change;
struct Receive_Quest_Info;
struct Receive_Quest_Progress;

// The player's quests: the progress that the server has sent, and the chains that are open to the player now.
// Sends all requests about quests, and walks the hero to a quest's target. `QuestTree` finds quests by their
// id, and `lessons` starts those that teach.
// - A chain is open if the player has accepted one of its quests, or if his level allows the next one.
// - The hero follows one quest at most. `UserInfo::GetCurrentQuestID` returns its id.
class QuestGuideManager : public QuestGuide, public QuestTree {
 public:
  static inline Ref<QuestGuideManager> instance;

  static void Describe(Kind<QuestGuideManager>&) {}
  void OnCreate() override;

  // The progress that the server sent last (quest_progress.cpp).
  void Init_MMO(int playerLevel, bool rebuild) override;
  void Reset() override; // call this when a scene begins, before its first quest list
  // Returns the quest, or null if its chain isn't open now. Check the quest's own progress, too: in an open
  // chain, it may have been rewarded, or come later.
  Quest GetCurrentQuestInfo(std::int32_t questID) const;
  bool HasQuestList() const { return !awaitsFirstList; } // false until a scene's first quest list
  bool IsContainQuest(std::int32_t questID) const { return GetCurrentQuestInfo(questID) != nullptr; }
  // Returns true if the main quest has been rewarded. `QuestInfo::Complete` only means that its task is done.
  bool IsCompleteQuest(std::int32_t questID) const override { return listQuestComplete.contains(questID); }
  // Makes the hero follow the quest, but doesn't send him there.
  void Select_QuestSlot(std::int32_t selectedQuestID);
  void Register_Quest(); // shows the current quests in the tracker
  void Refresh_LocalPlayerLevel(int playerLevel);

  // Requests, and the handlers of their answers (quest_requests.cpp). In a scene without quests, a request
  // does nothing.
  void Request_QuestInfo(QuestListRequest request = {}) override;
  // The first request for a quest accepts it. A later one reports a talk with the NPC. With `refresh`, also
  // requests a new quest list when the server has answered.
  void Request_QuestProgress(std::int32_t questID, std::int32_t npcID, bool refresh);
  void Request_QuestProgress(std::int32_t questID, std::int32_t npcID);
  void Request_QuestComplete(std::int32_t questID, std::int32_t npcID);
  static void Request_QuestGradeRenewal(std::int32_t questID);
  static void Request_QuestScroll_GiveUp(std::int32_t questID);
  void Request_Quest_DirectMove(std::int32_t questID);
  void ReveivedQuest_Set(const Receive_Quest_Info& msg);
  void ReveivedQuest_Progress(const Receive_Quest_Progress& msg);
  void Received_GradeChange(const Receive_Quest_Grade_Change& msg);
  void Received_QuestScroll_GiveUp(const Receive_Quest_GiveUp& msg);
  void ReceivedQuest_ScrollItem(const Receive_Item_Use& msg);
  // The player can't tap quests while a completion waits for the server's answer.
  void SetWaitResponseServer(bool waits) { isAwaitingServer = waits; }
  bool GetWaitResponseServer() const { return isAwaitingServer; }
  // Returns true if the quest can be handed in on the spot, without an NPC.
  bool IsInstanceComplete(std::int32_t questID) const;

  // The end of a quest (quest_completion.cpp).
  void Received_QuestComplete(const Receive_Quest_Complete& msg);
  // Shows that a scroll's quest is done, and requests a new quest list. Gives no reward.
  void Reward_Quest(std::int32_t questID);
  // Uses another scroll of the same kind after a scroll's quest is done, if the player has chosen that. Does
  // so once for each completed quest.
  void AutoUseScorll(std::int32_t done);
  void ForgetScroll() { doneScrolls.clear(); } // call this when the account changes
  void Call_Display_Episode(std::int32_t completeQuestID);
  // `GetOverType_Gold` and `GetOverType_Exp` return the reward, which grows if the hero hunts past the
  // required count. Without `bSummary`, they return only what the present step adds.
  static std::int32_t GetOverType_Gold(const QuestInfo& questInfo, bool bSummary);
  static std::int32_t GetOverType_Exp(const QuestInfo& questInfo, bool bSummary);

  // Functions for the hero's new levels (new_levels.cpp).
  void Call_UnlockMessage(std::int32_t completeQuestID, int currentLevel); // 0 for no quest
  static void LevelUP_FX(int playerLevel);
  void GuestPalyer_LevelUP(int currentLevel) const;

  // The hero's walks to a quest's target (quest_walks.cpp).
  void Call_PathFind_Auto(std::int32_t questID) override;
  bool Call_PathFind(const PathGoTo& goal) override; // returns true if the hero sets out
  void Naigation_Stop(eSTATUSPLAYER_AUTOPILOT reason, WalkEnd end = {}) override;
  static void Display_NaigationFX(bool visible);
  // Sends the hero to the quest's target after the talk in which he has accepted it, if he follows the quest.
  Routine GoOnAfterTalk(Quest quest);
  // Warps and portals. With these functions, the hero continues his walk in the next scene.
  void SetQuestWarpAfter_AutoStart(bool start, std::int32_t questID, bool huntsOn = false) override;
  void ResetQuestWarpAfter_AutoStart();
  void FuncQuestWarpAfter_AutoStart(bool warp) override;
  void FuncPortalEnterAfter_AutoStart() override;
  Routine AutoPilot_Player();
  void SetWarpEnterAfter_AutoStart(bool start) override { startsAutoAfterWarp = start; }
  bool GetWarpEnterAfter_AutoStart() const override { return startsAutoAfterWarp; }
  // `returns`: the player has sent the hero back to the hunt, although the quest is done.
  static void Set_UserForceReturnHunt(bool returns);

  // NPCs that give or reward quests (quest_npcs.cpp).
  Quest NPCPossible_QuestID(std::int32_t npcID) override; // quest that the NPC gives or rewards now, or null
  void UpdateNPC_Alarm(); // updates the quest button of the NPC nearest to the hero
  void UpdateFirstNPC_Alarm() override;
  void ForceUpdate_NPCAlarm(std::int32_t npcID);

  // Functions for towns and fields (guide_for_places.cpp).
  QuestTitleType FollowedType() const override;
  const std::vector<Quest>& TrackedQuests() const override;
  void UnmarkFollowed() override;
  bool FollowAgain(std::int32_t questID) override;
  void NoteSentElsewhere() override;
  void OfferDirectMove(std::int32_t questID, int secondsShown) override;
  void OfferQuest(const Quest& quest, Ref<NPC_LobbyController> npc, std::int32_t heroClass) override;
  void WithdrawOffer() override;
  void TalkOnArrival() override;
  void CloseQuestWindow() override;
  bool IsQuestWindowOpen() const override;

  // Calls from the tutorial and from skill buttons. They are passed on to `hint` and `lessons`. If `value` is
  // false, the player has used the button of that quest's hint.
  void Exception_ShowGuideUI(bool value, std::int32_t questId) override;
  void ProgressQuest_TutorialComplete() { lessons.ProgressQuest_TutorialComplete(); }

  std::int32_t GetCurrent_MainQuestID() const override; // -1 for none
  // Called by the console. If on, the hero follows the next quest automatically when one is done.
  void SetCheatWorking(bool on) { isCheatWorking = on; }

  QuestLessons lessons{*this};

  // Callers may read the following fields, but not change them.
  // Chains that are open to the player now, in the order of display. The keys have no meaning.
  OrderedMap<std::int32_t, Chain> CurrentQuestInfo;
  // Quests in the tracker: the first one of each open chain that hasn't been rewarded, if the player's level
  // allows it.
  std::vector<Quest> _resultQInfo;
  int localPlayer_Level = 1;

 private:
  // quest_progress.cpp
  void ResetQuestInfo(); // stops the hero and forgets all progress
  bool IsCurrent(const Chain& chain) const;
  void UpdateQuestMessage();
  void MakeCompleteList();
  void AddDone(const Place& place, bool itself, bool marksTutorials);
  static void TakeGrade(QuestInfo& quest, std::int64_t grade, std::int64_t renewals);
  void UpdateQuestData();
  void AutoNextSlot();
  void UpdateServerData(bool needAllRefresh);
  void UpdateState(QuestInfo& quest);
  void UpdateSortQuest(bool needAllRefresh);
  bool SortQuests(bool needAllRefresh); // returns true if there are more quests than before
  bool MayFollow(const QuestInfo& quest) const;
  bool IsWithinReach(const QuestChain& chain) const;
  void RefreshQuestInfo() const;
  void DecisionReturnNPC();
  void CompleteScrollQuest(std::int32_t questID);

  // quest_requests.cpp
  Routine AwaitFirstList();
  bool IsNeedRefresh(const Receive_Quest_Info& msg);
  bool RemoveQuestScroll(std::int32_t questID);

  // quest_completion.cpp and new_levels.cpp
  Routine CompleteProcess(std::int32_t questID, int level, bool isLevelUp);
  static std::int32_t IsShowEpilogue(std::int32_t questID);
  void TakeLevel();

  // quest_npcs.cpp
  void UpdateRewardAlarms();

  QuestHint hint;
  std::unordered_set<std::int32_t> listQuestComplete; // ids of rewarded main quests
  std::shared_ptr<RES_QuestInfoDataContainer> receivedQuestInfo; // null between two scenes
  // New levels are announced after this time, once the end of a quest has been shown.
  double levelWaitsUntil = 0;
  bool isAwaitingServer = false;
  bool refreshesOnceAccepted = false; // request a new list once the quest is accepted
  bool awaitsFirstList = false; // true until the first quest list after Reset
  RoutineHandle firstListWatch;
  bool startsAutoAfterPortal = false, startsAutoAfterWarp = false;
  // Scrolls' quests that are done, but whose next scroll hasn't been used yet.
  std::unordered_set<std::int32_t> doneScrolls;
  bool isCheatWorking = false;
};
