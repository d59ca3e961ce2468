#pragma once
#include <map>
#include <memory>
#include <set>
#include <span>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "features/quest/errand.h"
#include "features/quest/quest_nodes.h"
#include "player/account/autopilot_status.h"
#include "tables/rows/kinds/quest_kinds.h"

template <class T>
class Kind;
class NPC_LobbyController;
class UI_UseSkillTutorial;
struct PathGoTo;
struct RES_QuestInfoDataContainer;
struct Receive_Item_Use;
struct Receive_Quest_Complete;
struct Receive_Quest_GiveUp;
struct Receive_Quest_Grade_Change;
struct Receive_Quest_Info;
struct Receive_Quest_Progress;

enum class eQuestScroll_Message : std::int32_t { REGIST, DELETE };

// The player's quests: those that the tables have, how far the server says that he is with each, and which of
// them he can follow now. It asks the server for all that windows want done with a quest, and walks the hero
// to where one leads.
class QuestGuideManager : public Component {
 public:
  using Quest = std::shared_ptr<QuestInfo>;
  using Node = std::shared_ptr<QuestNodeInfo>;
  using Chain = std::shared_ptr<const QuestChain>;

  static inline Ref<QuestGuideManager> instance;

  static void Describe(Kind<QuestGuideManager>&) {}
  void OnCreate() override;

  // The quests of the tables (quest_tree.cpp). Each function returns none, 0 or false for what isn't there.
  void Init_MMO(int _playerLevel, bool rebuild);
  Node FindQuest_ID(std::int32_t _questID) const; // a main quest
  Node FindScroll_ID(std::int32_t _questID) const;
  Quest FindQuest_EpisodeID(std::int32_t _episodeID) const;
  const EpisodeInfo* Find_EpisodeID(std::int32_t _episodeActionID) const;
  std::span<const EpisodeInfo> GetEpisodeList(std::int32_t _episodeGroupID) const;
  std::span<const std::int32_t> Find_QuestGategory(std::int32_t _groupID, std::int32_t _subID) const;
  std::int32_t GetFirstQuestID_QuestType(QuestRepeatType questType) const;
  static std::int32_t NextQuestID(std::int32_t _questID);
  static bool IsQuest_MMO(std::int32_t questID);
  static bool IsQuest_Scroll(std::int32_t questID);
  static QuestTitleType GetQuestTitleType(std::int32_t _questID);
  static QuestRepeatType GetQuest_RepeatType(std::int32_t questId);

  // What the server told last (quest_progress.cpp).
  void Reset(); // a scene begins: nothing has been told yet
  void ResetQuestInfo(); // all that was known is void
  Quest GetCurrentQuestInfo(std::int32_t questID) const; // none while the player can't follow it
  bool IsContainQuest(std::int32_t _questID) const { return GetCurrentQuestInfo(_questID) != nullptr; }
  bool IsCompleteQuest(std::int32_t _questID) const { return listQuestComplete.contains(_questID); }
  void UpdateSortQuest(bool _bNeedAllRefresh);
  void Select_QuestSlot(std::int32_t _selectedQuestID);
  void Register_Quest(); // tells the tracker
  void Refresh_LocalPlayerLevel(int playerLevel);

  // What is asked of the server, and its answers (quest_requests.cpp). A request in a scene that has no
  // quests does nothing.
  void Request_QuestInfo(bool _PortalEnterAfter_AutoStart, bool _PrivateLobbySend);
  void Request_QuestProgress(std::int32_t questID, std::int32_t npcID, bool refresh); // accepts it
  void Request_QuestProgress(std::int32_t questID, std::int32_t npcID); // goes on with a talk
  void Request_QuestComplete(std::int32_t questID, std::int32_t npcID);
  static void Request_QuestGradeRenewal(std::int32_t questID);
  static void Request_QuestScroll_GiveUp(std::int32_t questID);
  void Request_Quest_DirectMove(std::int32_t questID);
  void ReveivedQuest_Set(const Receive_Quest_Info& msg);
  void ReveivedQuest_Progress(const Receive_Quest_Progress& msg);
  void Received_GradeChange(const Receive_Quest_Grade_Change& msg);
  void Received_QuestScroll_GiveUp(const Receive_Quest_GiveUp& msg);
  void ReceivedQuest_ScrollItem(const Receive_Item_Use& msg);
  // While a completion waits for its answer, quests can't be tapped.
  void SetWaitResponseServer(bool waits) { waitResponse_Server = waits; }
  bool GetWaitResponseServer() const { return waitResponse_Server; }
  // It can be handed in on the spot, without an NPC.
  bool IsInstanceComplete(std::int32_t questID) const;

  // The end of a quest (quest_completion.cpp).
  void Received_QuestComplete(const Receive_Quest_Complete& msg);
  void Reward_Quest(std::int32_t questID);
  // Reads the next scroll of the kind whose quest is done, once, where the player has chosen that.
  void AutoUseScorll(std::int32_t done);
  void ForgetScroll() { doneScrolls.clear(); } // they were another player's
  void Call_Display_Episode(std::int32_t completeQuestID);
  static std::int32_t IsShowEpilogue(std::int32_t questID);
  // What hunting past the count brings: of the step alone, or all of it.
  static std::int32_t GetOverType_Gold(const QuestInfo& questInfo, bool bSummary);
  static std::int32_t GetOverType_Exp(const QuestInfo& questInfo, bool bSummary);

  // A new level (new_levels.cpp).
  void TakeLevel();
  void Call_UnlockMessage(std::int32_t completeQuestID, int currentLevel); // 0 for no quest
  static void LevelUP_FX(int playerLevel);
  void GuestPalyer_LevelUP(int currentLevel) const;

  // Walks (quest_walks.cpp).
  void Call_PathFind_Auto(std::int32_t questID);
  bool Call_PathFind(const PathGoTo& goal); // true when he sets out
  void Naigation_Stop(eSTATUSPLAYER_AUTOPILOT _stopStatus, std::int32_t _questID, bool _autoReturnNPC,
                      bool _UserForceReturnNPC);
  static void Display_NaigationFX(bool visible);
  Routine AutoPilot_Player();
  // Whoever follows a quest that he has just taken sets out for what it asks.
  Routine GoOnAfterTalk(Quest quest);
  // A walk goes on behind a portal or a warp.
  void SetQuestWarpAfter_AutoStart(bool start, std::int32_t questID);
  void ResetQuestWarpAfter_AutoStart() { SetQuestWarpAfter_AutoStart(false, -1); }
  void FuncQuestWarpAfter_AutoStart(bool warp);
  void FuncPortalEnterAfter_AutoStart();
  void SetWarpEnterAfter_AutoStart(bool start) { WarpEnterAfter_AutoStart = start; }
  bool GetWarpEnterAfter_AutoStart() const { return WarpEnterAfter_AutoStart; }
  // Where hunting comes first, the player may still send him back to the hunt.
  void Set_UserForceReturnHunt(bool returns) { bUserForceReturnHunt = returns; }

  // NPCs (quest_npcs.cpp).
  Quest NPCPossible_QuestID(std::int32_t npcID); // what he offers or rewards now
  void UpdateNPC_Alarm(); // of the one who stands nearest
  void UpdateFirstNPC_Alarm();
  void ForceUpdate_NPCAlarm(std::int32_t npcID);

  // Lessons (quest_lessons.cpp).
  void Exception_ShowGuideUI(bool value, std::int32_t questId); // a finger on the button that a quest teaches
  void ExceptionQuest_Tutorial(std::int32_t questID) { tutorial_questID = questID; }
  // What its giver has spoken of; false when that needn't be taught, or can't here.
  bool TeachAfterTalk(const QuestInfo& quest);
  void ProgressQuest_TutorialComplete();
  bool Exception_TutorialProceed(const QuestInfo& quest) const;
  void Exception_TutorialQuest_ReguestInfo();

  // What the hero goes about by himself (errands.cpp).
  void Exception_TutorialQuest(bool bImmediately); // plans the lessons
  // Begins the lesson on AUTO at the player's tap, if the hero is in a field. His hunt goes on afterwards.
  // Returns false for all other quests.
  bool TeachInHunt(const Quest& quest);
  void BeginByItself(); // with the main quest, as soon as there is one
  void GoOnAfter(const QuestInfo& done);
  void GoOnWhenBack() { goesOnWhenBack = true; } // from the stage to which a quest leads
  void ForgetErrands(); // the player has decided otherwise
  // He has just set out by himself. The player's tap for that comes too late, and would stop him.
  void NoteSetOut(std::int32_t questID);
  bool HasJustSetOut(std::int32_t questID) const;

  std::int32_t GetCurrent_MainQuestID() const; // -1 for none
  // Whether the mission window lists it as rewarded.
  static bool IsReward_Mission(std::int32_t questID);
  // Quests that are done lead to the next one by themselves.
  void SetCheatWorking(bool on) { isCheatWorking = on; }

  OrderedMap<std::int32_t, Chain> listQuestInfo; // main quests, by the first of their chain
  std::vector<Node> listScroll;
  OrderedMap<std::int32_t, std::vector<EpisodeInfo>> listEpisode; // by episode
  std::map<std::int32_t, std::map<std::int32_t, std::vector<std::int32_t>>> mapCategory;
  OrderedMap<std::int32_t, Chain> CurrentQuestInfo; // those to follow now, as they are shown
  std::unordered_set<std::int32_t> listQuestComplete; // main quests that are over
  std::vector<Quest> _resultQInfo; // what the tracker was told last
  std::shared_ptr<RES_QuestInfoDataContainer> ReceivedQuestInfo; // none between two scenes
  int localPlayer_Level = 1;
  // The kind of quest that goes on by itself.
  QuestRepeatType autoProcessQuestType = QuestRepeatType::NONE;
  bool bUserForceReturnHunt = false;
  Ref<UI_UseSkillTutorial> useSkillTutorial; // while it runs

 private:
  struct Place {
    Node node;
    Chain chain;
  };
  using Places = std::unordered_map<std::int32_t, Place>;

  void MakeChains();
  void Init_Scroll();
  void Init_Episode();
  static const Place* PlaceOf(const Places& places, std::int32_t questID);
  const Place* PlaceOf(std::int32_t questID) const; // of whichever kind
  bool IsCurrent(const Chain& chain) const;

  // Of those to follow now, the first that is meant.
  template <class Test>
  Quest FirstCurrent(const Test& isMeant) const {
    for (const auto& [key, chain] : CurrentQuestInfo) {
      for (const Node& node : *chain) {
        if (isMeant(*node->_qinfo)) return node->_qinfo;
      }
    }
    return nullptr;
  }

  void UpdateQuest_Message();
  void MakeCompleteList();
  void AddDone(const Place& place, bool itself, bool marksTutorials);
  static void TakeGrade(QuestInfo& quest, std::int64_t grade, std::int64_t renewals);
  void UpdateQuest_Data();
  void Auto_NextSlot();
  void Update_ServerData(bool _bNeedAllRefresh);
  void UpdateState(QuestInfo& quest);
  static void SetOverType_Count(QuestInfo& quest, bool hasRisen);
  bool SortQuests(bool _bNeedAllRefresh); // true when there are more than before
  bool IsWithinReach(const QuestChain& chain) const;
  void Refresh_QuestInfo() const;
  bool Decision_ReturnNPC();
  void CompleteScrollQuest(std::int32_t _questID);

  bool IsNeedRefresh(const Receive_Quest_Info& msg);
  bool RemoveQuestScroll(std::int32_t questID);
  static void DisplayScrollQuest(std::int32_t scrollQuestID, eQuestScroll_Message message);
  Routine Complete_Process(std::int32_t questID, int level, bool isLevelUp);
  void UpdateRewardAlarms();
  double levelWaitsUntil = 0;

  void ListenForNotices();
  void Check_Proceed_TutorialQuest(const QuestInfo& quest);
  void RemoveGuide();

  void PauseErrands();
  void Plan(const Errand& errand);
  void Drop(Errand::Kind kind);
  bool IsHeroFree(const Errand& errand) const;
  Routine RunErrands();
  void GoAbout(const Errand& errand);
  void Teach(const Quest& quest);
  void BeginLesson(const Quest& quest);
  void PlanNextQuest();
  Quest DueHere(const QuestInfo& next) const;
  void TakeUp(const Quest& quest);
  void PlanFirstFight();
  void PlanToReturn(const QuestInfo& quest);
  void GoToReturn(const Quest& quest);
  void PlanToHandIn();
  void GoToHandIn(const Quest& quest);
  Routine StopToRead(Quest quest);

  Places mainQuests, scrollQuests;
  bool waitResponse_Server = false;
  bool bRefresh = false; // the quest that is being accepted wants a new list
  bool bReseted = false; // nothing has been told since
  bool PortalEnterAfter_AutoStart = false, WarpEnterAfter_AutoStart = false;
  std::int32_t tutorial_questID = 0;
  std::unordered_set<std::int32_t> doneScrolls; // whose next ones haven't been read yet
  bool isCheatWorking = false;
  bool IsTutorial_AlreadyComplete_Change_Skill = false, IsTutorial_AlreadyComplete_Weapon_Equip = false;
  std::vector<Errand> errands; // in the order of their turns
  RoutineHandle errandRunner;
  std::set<std::int32_t> offered; // to hand in, in this scene: who closes the window of one wants to keep it
  bool goesOnWhenBack = false; // with the main quest, in the next scene that has quests
  std::int32_t beingHandedIn = 0; // it stays listed for a moment
  std::int32_t setOutFor = 0;
  double setOutAt = 0;
  Ref<SceneObject> GuideObject;
  std::int32_t CurrentGuideQuestId = 0;
  std::vector<std::int32_t> ShowGuideClickList; // quests whose lesson has been followed
};
