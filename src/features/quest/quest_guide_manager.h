#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/ordered_map.h"
#include "features/quest/quest_nodes.h"
#include "player/account/autopilot_status.h"
#include "tables/rows/kinds/quest_kinds.h"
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

enum class eQuestScroll_Message : std::int32_t { REGIST, DELETE };

// The player's quests: all quests of the tables, the progress that the server has sent, and the quests that
// the player can follow now. Sends all requests about quests, and walks the hero to a quest's target.
class QuestGuideManager : public QuestGuide {
 public:
  using Node = std::shared_ptr<QuestNodeInfo>;
  using Chain = std::shared_ptr<const QuestChain>;

  static inline Ref<QuestGuideManager> instance;

  static void Describe(Kind<QuestGuideManager>&) {}
  void OnCreate() override;

  // The quests of the tables (quest_tree.cpp). The functions of this group return null, an empty list, 0 or
  // false if there is no such quest.
  void Init_MMO(int playerLevel, bool rebuild) override;
  Node FindQuest_ID(std::int32_t questID) const; // main quests only
  Node FindScroll_ID(std::int32_t questID) const;
  Quest FindQuest_EpisodeID(std::int32_t episodeID) const;
  const EpisodeInfo* Find_EpisodeID(std::int32_t episodeActionID) const;
  std::span<const EpisodeInfo> GetEpisodeList(std::int32_t episodeGroupID) const;
  std::span<const std::int32_t> Find_QuestGategory(std::int32_t groupID, std::int32_t subID) const;
  std::int32_t GetFirstQuestID_QuestType(QuestRepeatType questType) const;
  static std::int32_t NextQuestID(std::int32_t questID);
  static bool IsQuest_MMO(std::int32_t questID);
  static bool IsQuest_Scroll(std::int32_t questID);
  static QuestRepeatType GetQuest_RepeatType(std::int32_t questId);

  // The progress that the server sent last (quest_progress.cpp).
  void Reset() override; // call this when a scene begins, before its first quest list
  void ResetQuestInfo(); // stops the hero and forgets all progress
  Quest GetCurrentQuestInfo(std::int32_t questID) const; // null if the player can't follow the quest now
  bool HasQuestList() const { return !awaitsFirstList; } // false until a scene's first quest list
  bool IsContainQuest(std::int32_t questID) const { return GetCurrentQuestInfo(questID) != nullptr; }
  bool IsCompleteQuest(std::int32_t questID) const override { return listQuestComplete.contains(questID); }
  void UpdateSortQuest(bool needAllRefresh);
  void Select_QuestSlot(std::int32_t selectedQuestID);
  void Register_Quest(); // shows the current quests in the tracker
  void Refresh_LocalPlayerLevel(int playerLevel);

  // Requests, and the handlers of their answers (quest_requests.cpp). In a scene without quests, a request
  // does nothing.
  void Request_QuestInfo(QuestListRequest request = {}) override;
  void Request_QuestProgress(std::int32_t questID, std::int32_t npcID, bool refresh); // accepts the quest
  void Request_QuestProgress(std::int32_t questID, std::int32_t npcID); // reports a talk with the NPC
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
  void Reward_Quest(std::int32_t questID);
  // Uses another scroll of the same kind after a scroll's quest is done, if the player has chosen that. Does
  // so once for each completed quest.
  void AutoUseScorll(std::int32_t done);
  void ForgetScroll() { doneScrolls.clear(); } // call this when the account changes
  void Call_Display_Episode(std::int32_t completeQuestID);
  static std::int32_t IsShowEpilogue(std::int32_t questID);
  // `GetOverType_Gold` and `GetOverType_Exp` return the reward, which grows if the hero hunts past the
  // required count. Without `bSummary`, they return only what the present step adds.
  static std::int32_t GetOverType_Gold(const QuestInfo& questInfo, bool bSummary);
  static std::int32_t GetOverType_Exp(const QuestInfo& questInfo, bool bSummary);

  // Functions for the hero's new levels (new_levels.cpp).
  void TakeLevel();
  void Call_UnlockMessage(std::int32_t completeQuestID, int currentLevel); // 0 for no quest
  static void LevelUP_FX(int playerLevel);
  void GuestPalyer_LevelUP(int currentLevel) const;

  // The hero's walks to a quest's target (quest_walks.cpp).
  void Call_PathFind_Auto(std::int32_t questID) override;
  bool Call_PathFind(const PathGoTo& goal) override; // returns true if the hero sets out
  void Naigation_Stop(eSTATUSPLAYER_AUTOPILOT reason, WalkEnd end = {}) override;
  static void Display_NaigationFX(bool visible);
  Routine AutoPilot_Player();
  // Sends the hero to the quest's target after the talk in which he has accepted it, if he follows the quest.
  Routine GoOnAfterTalk(Quest quest);
  // Warps and portals. With these functions, the hero continues his walk in the next scene.
  void SetQuestWarpAfter_AutoStart(bool start, std::int32_t questID) override;
  void ResetQuestWarpAfter_AutoStart() { SetQuestWarpAfter_AutoStart(false, -1); }
  void FuncQuestWarpAfter_AutoStart(bool warp) override;
  void FuncPortalEnterAfter_AutoStart() override;
  void SetWarpEnterAfter_AutoStart(bool start) override { startsAutoAfterWarp = start; }
  bool GetWarpEnterAfter_AutoStart() const override { return startsAutoAfterWarp; }
  // `returns`: the player has sent the hero back to the hunt, although the quest is done.
  void Set_UserForceReturnHunt(bool returns) override { bUserForceReturnHunt = returns; }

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

  // Lessons (quest_lessons.cpp).
  // Shows or removes a finger at the button that the quest teaches.
  void Exception_ShowGuideUI(bool value, std::int32_t questId) override;
  void ExceptionQuest_Tutorial(std::int32_t questID) { tutorialQuestID = questID; }
  // Starts the lesson that the quest's NPC has talked about. Returns false if there is none, if the player
  // doesn't need it, or if it can't run here.
  bool TeachAfterTalk(const QuestInfo& quest);
  void ProgressQuest_TutorialComplete();
  bool Exception_TutorialProceed(const QuestInfo& quest) const;
  void Exception_TutorialQuest_ReguestInfo();

  // Lessons that start automatically (lesson_starts.cpp).
  void Exception_TutorialQuest(bool bImmediately); // plans one after each quest list
  bool IsLessonPlanned() const { return lessonStart.Running(); } // the hero waits for it
  // Begins the lesson on AUTO at the player's tap, if the hero is in a field. What he did goes on afterwards.
  // Returns false for all other quests.
  bool TeachInHunt(const Quest& quest);

  std::int32_t GetCurrent_MainQuestID() const override; // -1 for none
  // Called by the console. If on, the hero follows the next quest automatically when one is done.
  void SetCheatWorking(bool on) { isCheatWorking = on; }

  OrderedMap<std::int32_t, Chain> listQuestInfo; // main quests, by the id of the chain's first quest
  std::vector<Node> listScroll;
  OrderedMap<std::int32_t, std::vector<EpisodeInfo>> listEpisode; // steps, by the episode's group
  std::map<std::int32_t, std::map<std::int32_t, std::vector<std::int32_t>>> mapCategory;
  // Chains that the player can follow now, in the order of display.
  OrderedMap<std::int32_t, Chain> CurrentQuestInfo;
  std::unordered_set<std::int32_t> listQuestComplete; // ids of completed main quests
  std::vector<Quest> _resultQInfo; // quests that the tracker was given last
  std::shared_ptr<RES_QuestInfoDataContainer> ReceivedQuestInfo; // null between two scenes
  int localPlayer_Level = 1;
  bool bUserForceReturnHunt = false;

 private:
  struct Place {
    Node node;
    Chain chain;
  };
  using Places = std::unordered_map<std::int32_t, Place>;

  void MakeChains();
  void InitScroll();
  void InitEpisode();
  static const Place* PlaceOf(const Places& places, std::int32_t questID);
  const Place* PlaceOf(std::int32_t questID) const; // finds main quests and scrolls' quests
  bool IsCurrent(const Chain& chain) const;

  void UpdateQuestMessage();
  void MakeCompleteList();
  void AddDone(const Place& place, bool itself, bool marksTutorials);
  static void TakeGrade(QuestInfo& quest, std::int64_t grade, std::int64_t renewals);
  void UpdateQuestData();
  void AutoNextSlot();
  void UpdateServerData(bool needAllRefresh);
  void UpdateState(QuestInfo& quest);
  static void SetOverTypeCount(QuestInfo& quest, bool hasRisen);
  bool SortQuests(bool needAllRefresh); // returns true if there are more quests than before
  bool IsWithinReach(const QuestChain& chain) const;
  void RefreshQuestInfo() const;
  void DecisionReturnNPC();
  void CompleteScrollQuest(std::int32_t questID);

  Routine AwaitFirstList();
  bool IsNeedRefresh(const Receive_Quest_Info& msg);
  bool RemoveQuestScroll(std::int32_t questID);
  static void DisplayScrollQuest(std::int32_t scrollQuestID, eQuestScroll_Message message);
  Routine CompleteProcess(std::int32_t questID, int level, bool isLevelUp);
  void UpdateRewardAlarms();
  double levelWaitsUntil = 0;

  void ListenForNotices();
  void CheckProceedTutorialQuest(const QuestInfo& quest);
  void RemoveGuide();

  std::vector<Quest> LessonsDue() const;
  Routine StartLesson(std::vector<Quest> lessons, bool atOnce);
  void Teach(const Quest& quest);
  void BeginLesson(const Quest& quest);

  Places mainQuests, scrollQuests;
  bool isAwaitingServer = false;
  bool refreshesOnceAccepted = false; // request a new list once the quest is accepted
  bool awaitsFirstList = false; // true until the first quest list after Reset
  RoutineHandle firstListWatch;
  bool startsAutoAfterPortal = false, startsAutoAfterWarp = false;
  std::int32_t tutorialQuestID = 0;
  // Scrolls' quests that are done, but whose next scroll hasn't been used yet.
  std::unordered_set<std::int32_t> doneScrolls;
  bool isCheatWorking = false;
  bool hasLearntSkillChange = false, hasLearntWeaponEquip = false;
  RoutineHandle lessonStart;
  std::set<std::int32_t> knownLessons; // handed in automatically in this scene, because the hero knew them
  Ref<SceneObject> guideObject;
  std::int32_t currentGuideQuestId = 0;
  std::vector<std::int32_t> usedGuideQuests; // quests whose button the player has used
};
