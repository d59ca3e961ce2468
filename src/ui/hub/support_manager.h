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
#include "protocol/items/equipment_upgrade.h"
#include "ui/hub/escape_data.h"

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
class UI_PopupExit;
class UI_PopupStore;
enum class CHAR_MANAGEMENT_TAB : std::int32_t;
enum class CharacterViewType : std::int32_t;
enum class eEventDelegate : std::int32_t;
enum class WealthType : std::int32_t;
enum class ItemCategory : std::int32_t;
enum class ItemSortType : std::int32_t;

enum class EXIT_POPUP_TYPE : std::int32_t {
  EXIT,
  RECONNECT,
  RECONECT_FAIL,
  CHECK_VERSION,
  UNDER_CHECKING_EXIT,
  NONE
};
// The windows that show a scene of their own.
enum class PopupName : std::int32_t { Store, Inventory, CharacterView, Epilogue, None };

// The hub of all windows: makes them, knows which are open, and closes them in turn for the back key. It
// lives for the whole run. The operations of a topic stand in a source file of their own.
class SupportManager : public Component {
 public:
  using BackStack = std::vector<std::shared_ptr<const EscapeData>>; // the last one lies on top

  static inline Ref<SupportManager> instance;

  static void Describe(Kind<SupportManager>&) {}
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
  Ref<SceneObject> GuildManagement() const { return guildManagementInstance; }

  Ref<SceneObject> skillManagerInstance, tutorialManagerInstance, inventoryManagerInstance;
  Ref<SceneObject> characterViewInstance, guildManagementInstance;
  Ref<SceneObject> storeManagerInstance;
  bool CharManagerInit = false, ShopManagerInit = false;

  static bool CheckUsePotion(bool showDontUseMessage); // in this region

  // The costume shop and the limited offers (shop_windows.cpp).

  // Items that the player has, has lost or has just got (item_results.cpp).
  void OnRestoreItemListPacketReceived(const Receive_Inven_Equip_RestoreBox_List& reply);
  void OnRestoreItemListPacketReceived(const std::vector<CSPACKET_RESTOREBOX_ITEM_INFO>& testList);
  void OnDisassembleItemListPacketReceived(const Receive_Inven_Equip_Disassemble& reply);
  void OnItemBoxOpen(const Receive_ItemBox_Open& reply);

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

  bool ISGachaBox = false, IsCharacterView = false;
  bool IsWebView = false;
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
  void SetMakeNPCSetting(int id) { makeNPCId = id; }
  int GetMakeNPCId() const { return makeNPCId; }
  void SetBossInfoNPCSetting(int id) { bossInfoNPCId = id; }
  int GetBossInfoNPCId() const { return bossInfoNPCId; }
  // A choice between two prices. Whoever hears of the choice closes it.
  void OpenTwoCostButton(std::string_view _title, std::string_view _desc, WealthType _costType01,
                         WealthType _costType02, int _cost01, int _cost02, std::string_view _costDesc1,
                         std::string_view _costDesc2, std::function<void()> left,
                         std::function<void()> right);
  void CloseTwoCostButton();

  // Battles, castles, guides and events (content_windows.cpp).

  // The facts behind red dots (red_dots.cpp).
  // The server knows a package by its goods, the mission store by its missions. Those that take a mission's
  // id speak of the selected package.
  void MissionPackageInfoSetting(const Receive_Shop_MissionPackage_Info_Change& data);
  void SelectPackageIdSetting(int num);
  void MissionPackageInfoDataDel(std::uint32_t PackageId, std::uint32_t MissionId);
  bool GetMissionPackageDotInfo() const { return !dicMissionPackageInfo.empty(); }
  bool GetMissionPackageDotInfoShop() const { return GetMissionPackageDotInfo(); }
  bool GetMissionPackageDotInfoPackgeId(std::uint32_t PackageId) const;
  bool GetMissionPackageDotInfoMission(std::uint32_t PackageId, std::uint32_t MissionId) const;
  std::map<std::uint32_t, std::set<std::uint32_t>> dicMissionPackageInfo; // whose rewards wait, by goods
  std::uint32_t SelectPackageId = 0;
  bool showStoreFromProductNotice = false;

  // Mounts (vehicle_windows.cpp).

  int armorlevel = -1; // none yet

 private:
  template <class Manager>
  bool InitializeManager(Ref<SceneObject>& slot, std::string_view path);
  void ReplaceWindow(Ref<SceneObject>& slot, std::string_view path);
  void Push(BackStack& stack, BackStack::value_type entry);
  void CloseTopPopup(int Type);
  void CloseMainCategory(int Type);
  void CloseQuestPopup();
  void FallThroughToExit();
  bool CloseUnstackedWindow();
  void ExitSharedScene(bool isGuildLobby);

  bool isSceneLightSaved = false;
};
