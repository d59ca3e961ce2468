#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/effects/scene_light_info.h"
#include "engine/scene/object.h"
#include "protocol/hero/buffs.h"
#include "protocol/items/equipment_upgrade.h"
#include "ui/hub/escape_data.h"
#include "ui/hub/open_windows.h"

struct CostumeItemData;
struct Receive_CastleInfo;
struct BaseEquipItem;
struct ReceiveItemBookInfo;
struct Receive_CNRank_List;
struct Receive_CastleAuctionBasicInfo;
struct Receive_CastleWarApplicationBasicInfo;
struct Receive_Event_Bit_Info;
struct Receive_FieldPlayInfo;
struct Receive_FreeBattle_Info;
struct Receive_Shop_MissionPackage_Info_Change;
struct Receive_TitleInfo;
struct Receive_Inven_Equip_Disassemble;
struct Receive_ItemBox_Open;
struct Receive_Shop_Costume_Infos;
struct Receive_SeasonReward;

namespace CommonClass {
struct ItemInfo;
}
class Camera;
class Label;
class SupportManager;
class UI_CNRank_Frame;
class UI_CastleApplication;
class UI_CastleAuction;
class UI_Castle_HuntingGround;
class UI_JournalItemBookData;
class UI_PopupStore;
enum class CHAR_MANAGEMENT_TAB : std::int32_t;
enum class CharacterViewType : std::int32_t;
enum class eEventDelegate : std::int32_t;
enum class WealthType : std::int32_t;
enum class ItemCategory : std::int32_t;
enum class ItemSortType : std::int32_t;
enum class SingleDungeonType : std::int32_t;
struct Receive_Guild_Info;
struct TableDataBaseLoadingInfo;
struct TableDataProductNotice;

// The windows that show a scene of their own.
enum class PopupName : std::int32_t { Store, Inventory, CharacterView, Epilogue, None };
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
  void OnStart() override { Initialize(); }
  void OnFrame() override;
  void OnDestroy() override { Termi(); }

  // Setting up (support_manager.cpp). A manager that is there already is replaced.
  bool Initialize();
  void Termi();
  bool InitializeSkillManager();
  bool InitializeTutorialManager();
  bool InitializeInventoryManager();
  bool InitializeCharacterView();
  bool InitializeGuildManagement();
  bool InitializeStoreManager();
  void ReloadManagers();
  bool LoadingDataSetting();
  const std::vector<const TableDataBaseLoadingInfo*>& GetLoadingData() const { return lstLoadingInfo; }
  int GetLoadingDataCnt() const { return static_cast<int>(lstLoadingInfo.size()); }
  Ref<SceneObject> GuildManagement() const { return guildManagementInstance; }

  Ref<SceneObject> skillManagerInstance, tutorialManagerInstance, inventoryManagerInstance;
  Ref<SceneObject> characterViewInstance, guildManagementInstance;
  Ref<SceneObject> storeManagerInstance;
  bool CharManagerInit = false, ShopManagerInit = false;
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

  // The costume shop and the limited offers (shop_windows.cpp).

  // Items that the player has, has lost or has just got (item_results.cpp).
  void OnRestoreItemListPacketReceived(const Receive_Inven_Equip_RestoreBox_List& reply);
  void OnRestoreItemListPacketReceived(const std::vector<CSPACKET_RESTOREBOX_ITEM_INFO>& testList);
  void OnDisassembleItemListPacketReceived(const Receive_Inven_Equip_Disassemble& reply);
  void OnItemBoxOpen(const Receive_ItemBox_Open& reply);

  // The content that was unlocked last.
  void UnLockDataSetting(int eventId, int /*nextLevel*/) { UIEventID = eventId; }
  int GetUIEventID() const { return UIEventID; }
  int GetSingleDungionType() const { return TypeSingleDungeon; }
  void SingleDungeonCheckStart() { DungeonCheck = true; }
  void SingleDungeonCheckEnd();
  bool DungeonCheck = false; // the opening of a dungeon is being shown
  void UnLockDataReset() { UIEventID = TypeSingleDungeon = 0; }
  int UIEventID = 0, TypeSingleDungeon = 0;

  bool ISGachaBox = false, IsCharacterView = false;
  bool IsUnlockPush = false;

  // The back stacks (back_stacks.cpp). An entry leaves its stack before its callback runs.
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
  // Shows or hides the buttons of the NPC that the hero stands at.
  void ExceptionOpenClose_SmithUI(bool visible) const;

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

  // The light of windows that show a scene of their own (window_light.cpp). False switches the scene's off.
  void SceneSetting(PopupName Type, bool value);
  void LightSettng(bool value);
  void CameraSetting(bool value);
  void LightDataSetting();

  std::vector<Ref<SceneObject>> lstWorldLight; // switched off
  std::map<PopupName, SceneLightInfo> _dicSceneLightInfo;
  PopupName CurrLightPopuptype = PopupName::None, OpenPopup = PopupName::None;
  Color SceneLightAmbi;
  float SceneIntensity = 1;
  Ref<SceneObject> MainCamera;

  // What follows the inventory (item_views.cpp).
  bool IsMainCategoryCollectionBookDot() const;
  bool GetIsCollectionBookDot(std::int32_t area) const;
  bool IsShowDirtyMarkNormalMakeItem() const;
  UI_JournalItemBookData& GetJournalItemBookData();
  void SetJournalItemBookServerData(const ReceiveItemBookInfo& receive);
  bool IsShowDirtyMarkJournalItemBook(eEventDelegate eventDelegate);
  void ResetJournalItemBookData();

  std::shared_ptr<UI_JournalItemBookData> journalItemData; // made when it is first asked for
  bool checkRestoreList = false; // the list of lost equipment was asked for only to look

  // The notice of a product (entry/notices).
  void OpenNoticeEvent(const TableDataProductNotice* row);
  Ref<SceneObject> obj_PopupNoticeEvent;

  // The hero's windows and books (hero_windows.cpp). A window calls its Close… when it goes.
  void OpenCharManagement(ItemCategory _tab, ItemSortType _sort_type);
  void OpenCharacterView(CharacterViewType _type, std::int32_t _character_id,
                         std::span<const std::uint32_t> _item_ids, int _enchant_level, bool IsZoom,
                         int armor_enchant_level);
  void CloseCharacterView();
  void SetCameraView(float Fov);

  Ref<Camera> _curCamera;

  // Shop, market and the services of townspeople (trade_windows.cpp).
  void OpenShop(bool gotoMissionStore); // asks the server
  void GoShopSub(bool gotoMissionStore, int shopCategory);
  bool InitStoreManagerUI();
  // A choice between two prices. Whoever hears of the choice closes it.
  void OpenTwoCostButton(std::string_view _title, std::string_view _desc, WealthType _costType01,
                         WealthType _costType02, int _cost01, int _cost02, std::string_view _costDesc1,
                         std::string_view _costDesc2, std::function<void()> left,
                         std::function<void()> right);
  void CloseTwoCostButton();

  // Battles, castles, guides and events (content_windows.cpp).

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
  // The server knows a package by its goods, the mission store by its missions. Those that take a mission's
  // id speak of the selected package.
  void MissionPackageInfoSetting(const Receive_Shop_MissionPackage_Info_Change& data);
  void SelectPackageIdSetting(int num);
  void MissionPackageInfoDataDel(std::uint32_t PackageId, std::uint32_t MissionId);
  bool GetMissionPackageDotInfo() const { return !dicMissionPackageInfo.empty(); }
  bool GetMissionPackageDotInfoShop() const { return GetMissionPackageDotInfo(); }
  bool GetMissionPackageDotInfoPackgeId(std::uint32_t PackageId) const;
  bool GetMissionPackageDotInfoMission(std::uint32_t PackageId, std::uint32_t MissionId) const;
  void SetRedDotGradeGuide(bool isVisible);
  Routine InActiveRedDotGradeGuide();
  void OnLocalPlayerLevelUp(int nextLevel);
  void ResetShowProductNoticeLevel();
  void OnPvpEventTimeNotice(bool isOn);

  bool isNoticeEventBoard = false;
  std::map<std::uint32_t, std::set<std::uint32_t>> dicMissionPackageInfo; // whose rewards wait, by goods
  std::uint32_t SelectPackageId = 0;
  bool showStoreFromProductNotice = false, isPvpEventTime = false;

  // Mounts (vehicle_windows.cpp).

  int showProductNoticeLevel = -1, armorlevel = -1; // none yet
  bool PopupNoticeInit = true; // the product notice has still to be made
  bool autoPartyRequestAtGameStart = false;
  bool LoginTutorialStartCheck = false; // a hero has just been created

  std::string userEmail;
  bool useEmail = false; // the account has an address

 private:
  template <class Manager>
  bool InitializeManager(Ref<SceneObject>& slot, std::string_view path);
  void ReplaceWindow(Ref<SceneObject>& slot, std::string_view path);
  bool GotoContent(SingleDungeonType content, bool _isLobby);
  Routine AniCheck();
  void Push(BackStack& stack, BackStack::value_type entry);
  void CloseTopPopup(int Type);
  void CloseMainCategory(int Type);
  void CloseQuestPopup();
  void FallThroughToExit();
  bool CloseUnstackedWindow();
  void ExitSharedScene(bool isGuildLobby);

  bool isSceneLightSaved = false;
};
