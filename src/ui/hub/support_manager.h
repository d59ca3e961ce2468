#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"
#include "protocol/hero/buffs.h"
#include "ui/hub/escape_data.h"

class SupportManager;
class UI_PopupExit;
enum class SingleDungeonType : std::int32_t;
struct Receive_Guild_Info;
struct TableDataBaseLoadingInfo;
struct TableDataProductNotice;

enum class EXIT_POPUP_TYPE : std::int32_t {
  EXIT,
  RECONNECT,
  RECONECT_FAIL,
  CHECK_VERSION,
  UNDER_CHECKING_EXIT,
  NONE
};
enum class SINGLE_MODE_TYPE : std::int32_t { NONE, ADEVENTURE, SEALSTONE, PERFORM, INFERNO, MUTU };

// The hub of all windows: makes them, knows which are open, and closes them in turn for the back key. It
// lives for the whole run. The operations of a topic stand in a source file of their own.
class SupportManager : public Component {
 public:
  using BackStack = std::vector<std::shared_ptr<const EscapeData>>; // the last one lies on top

  static inline Ref<SupportManager> instance;
  static constexpr float ADMAXCOOLTIME = 20; // seconds

  static void Describe(Kind<SupportManager>& kind);
  void OnCreate() override;
  void OnStart() override { LoadingDataSetting(); }
  void OnFrame() override;

  bool LoadingDataSetting();
  const std::vector<const TableDataBaseLoadingInfo*>& GetLoadingData() const { return lstLoadingInfo; }
  int GetLoadingDataCnt() const { return static_cast<int>(lstLoadingInfo.size()); }

  std::vector<const TableDataBaseLoadingInfo*> lstLoadingInfo; // the tips of the loading screen

  // Timers that outlast windows and scenes (hub_timers.cpp). Only the first special buff goes on display.
  void SetSpecialEventBuffs(std::span<const CSPACKET_SPECIALBUFFINFO> buffs); // in place of all
  void AddSpecialEventBuff(const CSPACKET_SPECIALBUFFINFO& data);
  void EndSpecialEventBuff(int eventBuffID);
  void ChooseSpecialEventBuff();
  void ApplySpecialEventBuff();
  void ReleaseSpecialEventBuff();
  Routine EventRemainTime();
  void OnBuffEnded(std::int32_t buffID); // its item is used again, if the player wants that
  bool IsContinuousBuff(std::int32_t id) const;
  Routine ContinuousBuff();
  void SetAdCoolTime(float cooltime);
  Routine UpdateAdCooltime();

  std::map<std::int32_t, CSPACKET_SPECIALBUFFINFO> dic_AllSpecialBuffInfo;
  CSPACKET_SPECIALBUFFINFO currentEventBuffInfo;
  std::map<std::int32_t, bool> continueUseConsume; // by material: whether it is used again when it runs out
  std::vector<std::int32_t> continuousBuffItemTableIDs; // that wait to be used, the oldest first
  float ad_curcooltime = 0, ad_maxcooltime = ADMAXCOOLTIME;

  // Small services (hub_services.cpp). The publisher's numbers are -1 where the build has none.
  static std::int32_t GetChannelSdkProductKey();
  void InAppInit() {}
  void RestoreCompletedTransactions() {}
  void BuyItem(const std::string& /*strProductId*/) {}
  void ResultBuyItem(const std::string& Result);
  void ResultBuyItemIdentifier(const std::string& ProductID);
  void ResultRestoreItem(const std::string& ProductId);
  static bool CheckUsePotion(bool showDontUseMessage); // in this region
  void ReferrSetting(int startRow); // asks for a page of the players that one has referred
  // Whether quests go on by themselves is asked once for each hero.
  static std::string GetNotifyAutoQuestProcessKey();
  static bool CheckOneTimePerCharacter();
  void ShowAutoQuestProcessMessageBox();
  Routine FinishAutoQuestProcessMessageBox();
  void OnOkAutoQutoQuestProcess() { AnswerAutoQuestProcess(false); }
  void OnCancelAutoQutoQuestProcess() { AnswerAutoQuestProcess(true); }
  void AnswerAutoQuestProcess(bool on);
  void EnterGame();

  // The content that was unlocked last.
  void UnLockDataSetting(int eventId, int /*nextLevel*/) { UIEventID = eventId; }
  int GetUIEventID() const { return UIEventID; }
  int GetSingleDungionType() const { return TypeSingleDungeon; }
  void SingleDungeonCheckStart() { DungeonCheck = true; }
  void SingleDungeonCheckEnd();
  bool DungeonCheck = false; // the opening of a dungeon is being shown
  void UnLockDataReset() { UIEventID = TypeSingleDungeon = 0; }
  int UIEventID = 0, TypeSingleDungeon = 0;

  // Open windows (open_windows.cpp).
  // A copy of the template below the hub; none when there is no such template.
  Ref<SceneObject> CreateWindow(std::string_view path);
  void SupportUIClose(); // before a tutorial takes the screen
  void AllClose(); // before the scene changes
  // Whether a window has the player's attention, so that hero and camera take no input.
  bool IsSupport() const;
  bool IsCaptcha() const;
  void ResetIsSupport();
  void CameraMove(bool value); // aside, for a window that covers half the screen
  void OpenWarpMovePopup(const std::string& value, int baseMapObjID, int elapsedTimeToClose);

  bool IsUnlockPush = false, IsWebView = false;
  bool onConversation = false; // the dialogue box has been told to show
  bool IsAnimation = false; // a window plays something that must not be interrupted

  // The back stacks (back_stacks.cpp). An entry leaves its stack before its callback runs.
  void OpenUI(UI_STATE state, EventDelegate CloseEvent);
  void OpenUIPopup(UI_POPUP_STATE state, EventDelegate CloseEvent, EventDelegate SubCloseEvent = {});
  void OpenUI(BackStack::value_type entry); // of a `BackEntry`, as windows have it
  void OpenUIPopup(BackStack::value_type entry);
  void CloseUI(int Type); // whatever lies on top
  void CloseUIAll();
  // Takes it off, wherever it lies, and runs nothing.
  void RemoveEntry(const std::shared_ptr<const EscapeData>& entry);
  // The back key does nothing while that object is shown, however it goes.
  void RestBackKey(SceneObject& whileShown);
  bool MayBeInterrupted() const;
  void EscapeButton();
  void EscapeDataInit();
  void MainCategoryInit() { IsMainCategoryOpen = false; }
  bool IsPopup() const { return !UI_STACK.empty() || !UI_POPUP_STACK.empty(); }
  void FirstInitChecker(bool value) { FirstInitCheck = value; }
  void UIFirstInitChecker() { FirstInitCheck = false; }
  void EnqueueOpenUIData(BackStack::value_type data);
  // Closes those of the last five that are still open, but for the exit popup.
  void ExceptionCloseUI();

  BackStack UI_STACK, UI_POPUP_STACK;
  std::deque<BackStack::value_type> openUIDataQueue;
  BackStack::value_type MainCategoryEvent, QuestEvent; // held apart from the stacks
  std::vector<Ref<SceneObject>> backKeyRests;
  bool IsMainCategoryOpen = false;
  bool FirstInitCheck = false; // while it is set, the back key and popups close no window
  bool EscapeButtonState = true; // the back key is honoured

  // Leaving (leaving.cpp).
  void Exit(); // what the back key means when nothing is open
  void OpenExitPopup(EXIT_POPUP_TYPE type);
  void CloseExitPopup() { exitPopupCom = {}; }
  void GoToLogin();
  // True while the buttons that lead to other content must not act.
  bool OnClick_Exception() const;
  // Shows or hides the buttons of the NPC that the hero stands at.
  void ExceptionOpenClose_SmithUI(bool visible) const;

  Ref<UI_PopupExit> exitPopupCom;
  bool IsExit = false, IsReconnectFail = false, IsLogout = false;
  int makeNPCId = 0, bossInfoNPCId = 0; // that the hero stands at

  // Into single play (single_entries.cpp). False when it is refused.
  bool GotoStory(bool _isLobby);
  bool GotoColosseum(bool _isLobby);
  bool GotoTowerOfOrdeal(bool _isLobby, int index_);
  bool GotoWayOfTraning(bool _isLobby);
  bool GotoSealedMemory(bool _isLobby, int index_);
  void OnClickContent(SingleDungeonType content);
  void OnClickStory();
  void OnClickColosseum();
  void OnClickTowerOfOrdeal(int index_);
  void OnClickWayOfTraning();
  void OnClickSealedMemory(int index_);
  // Whether the place forbids leaving for other content; the player is told why.
  bool IsContent();
  void SetGuildWealth(const Receive_Guild_Info& param);
  // What the back key must know of the windows of a stage.
  void Single_D_TypeSetting(SINGLE_MODE_TYPE type) { single_mode_Type = type; }
  void SetSingleFailCheck(bool value) { singleFailCheck = value; }
  bool GetSingleFailCheck() const { return singleFailCheck; }
  void StageReadyIsOpen(bool value) { _StageReadyIsOpen = value; }
  bool GetStageReadyIsOpen() const { return _StageReadyIsOpen; }
  void SingleResultIsOpen(bool value); // true gives the back key back after a while
  bool GetSingleResultIsOpen() const { return _SingleResultIsOpen; }

  SINGLE_MODE_TYPE single_mode_Type = SINGLE_MODE_TYPE::NONE;
  bool singleFailCheck = false, _StageReadyIsOpen = false, _SingleResultIsOpen = false;

  // The notice of a product (entry/notices).
  void OpenNoticeEvent(const TableDataProductNotice* row);
  Ref<SceneObject> obj_PopupNoticeEvent;

  // The townsperson whom the hero stands at.
  void SetMakeNPCSetting(int id) { makeNPCId = id; }
  int GetMakeNPCId() const { return makeNPCId; }
  void SetBossInfoNPCSetting(int id) { bossInfoNPCId = id; }
  int GetBossInfoNPCId() const { return bossInfoNPCId; }
  // The facts behind red dots (red_dots.cpp).
  void SetNoticeSkillPoint(bool _isNew);
  bool GetNoticeSkillPoint() const;
  void SetNoticeStatPoint(bool _isNew);
  bool GetNoticeStatPoint() const;
  void SetUpgradeClass(bool _isNew);
  bool IsUpgradeClass() const;
  void SetNoticeEventBoard(bool _isNew) { isNoticeEventBoard = _isNew; }
  bool GetNoticeEventBoard() const { return isNoticeEventBoard; }
  void NewMailSetting(bool exists);
  void AlarmDataStting(const std::vector<std::int32_t>& alarms);
  void SetFriendRequestsExistFromServer(bool isExist);
  void SetNewFriend(bool isNew);
  bool IsExistDirtyFlagInFriends() const;
  void SetRedDotGradeGuide(bool isVisible);
  Routine InActiveRedDotGradeGuide();
  void OnLocalPlayerLevelUp(int nextLevel);
  void ResetShowProductNoticeLevel();
  void OnPvpEventTimeNotice(bool isOn);

  bool isNoticeEventBoard = false;
  bool isPvpEventTime = false;

  int showProductNoticeLevel = -1; // none yet
  bool PopupNoticeInit = true; // the product notice has still to be made
  bool autoPartyRequestAtGameStart = false;
  bool LoginTutorialStartCheck = false; // a hero has just been created

  std::string userEmail;
  bool useEmail = false; // the account has an address

 private:
  bool GotoContent(SingleDungeonType content, bool _isLobby);
  Routine AniCheck();
  void Push(BackStack& stack, BackStack::value_type entry);
  void CloseTopPopup(int Type);
  void CloseMainCategory(int Type);
  void CloseQuestPopup();
  void FallThroughToExit();
  bool CloseUnstackedWindow();
  void ExitSharedScene(bool isGuildLobby);
};
