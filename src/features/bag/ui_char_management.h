#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "core/effects/window_light.h"
#include "engine/scene/object.h"
#include "features/items/item_tabs.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"
#include "ui/hub/back_entry.h"

class Camera;
class TopBar;
class UI_CharEquip;
class UI_Inventory;
class UI_MiniStatus;
class UI_PanelBuyInvenBag;
class UI_PanelChangeOption;
class UI_PanelCombine;
class UI_PanelEnchantItem;
class UI_PanelEnchantResult;
class UI_PanelEquipGem;
class UI_PanelReinforce;
class UI_PanelSellItem;
class UI_PanelStatusInfo;
class UI_PanelTranscendence;
class UI_PanelTranscendenceResult;
class UI_PanelUpgradeCostItem;
class UI_PopupEtcItemInfo;
class UI_PopupItemInfo;
class UI_PopupSortInfo;
class UI_PopupUpgradeCostItem;
class UI_ViewPower;
enum class EffectType : std::int32_t;
enum class ITEM_ENCHANT_RESULT : std::int32_t;
enum class ItemSlotSize : std::int32_t;
enum class QuestTutorial : std::int32_t;
struct TableDataOptionSlot;

enum class ItemSortType : std::int32_t {
  NONE,
  ID,
  BASIC,
  GRADE,
  LEVEL,
  AMOUNT,
  TYPE_HEAD,
  TYPE_ARMOR,
  TYPE_HANDS,
  TYPE_BOOTS,
  TYPE_WEAPON,
  TYPE_NECKLACE,
  TYPE_RING,
  TYPE_CLOAK,
  TYPE_QUEST_SCROLL,
  GACHA_DISPLAY
};

// The character window: the hero, what he wears and what he carries. Every panel that works on his items is a
// tab or a popup of it, and its state is what they share. There is one for the whole run. The operations of a
// topic stand in a source file of their own.
class UI_CharManagement : public Component {
 public:
  static inline Ref<UI_CharManagement> instance;
  static Ref<UI_CharManagement> Opened() { return instance && instance->IsInventory ? instance : nullptr; }

  static constexpr int EQUIP_ITEM_MAX = 8;
  static constexpr int ITEM_RANDOM_OPTION_MAX = 7, ITEM_GEM_INFO_MAX = 4; // of one piece
  static constexpr int REMAIN_COMBINE_EQUIP_ITEM_SELECT_MAX = 2, REMAIN_COMBINE_SUB_STONE_SELECT_MAX = 1;
  static constexpr std::int32_t costume_quick_equip = 10; // the set of costumes

  static void Describe(Kind<UI_CharManagement>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // The window (character_window.cpp).
  static void Open(ItemCategory tab = ItemCategory::NONE, ItemSortType sort = ItemSortType::NONE);
  bool ObjectSetting(); // before each opening; false while it lacks a part
  void OpenInventory(ItemCategory tab, ItemSortType sort); // NONE: as the player has left it
  void GotoLobby(); // closes it
  void AllBackButton();
  void TopInfoSetting();
  void RefreshInventory(); // what the bag holds has changed
  // The hidden slot that lists copy; none while the window is closed.
  Ref<SceneObject> GetItemSlot(ItemSlotSize size) const;

  bool IsInventory = false; // it is open
  std::int32_t curCharId = 0; // the class of the hero who is shown
  std::int32_t select_quick_equip = 0; // the set of equipment that is shown
  ItemCategory category_tab = ItemCategory::ARMS; // what the bag shows
  ItemCategory category_selltab =
      ItemCategory::NONE; // what the sale has shown last; any other tab forgets it
  ItemSlotSize item_slot_size{1};

  // What the tabs, the popups and the answers to their requests share.
  SharedItem SelectedItem; // what the current tab works on
  SharedItem SelectEquipItem; // what is worn in its place
  SharedItem CompareSelectItem; // what is compared with the worn one
  eITEM_POPUP_TYPE detailPopupState{}; // how the popups of equipment were opened
  eINVEN_PACKET_SEND_TYPE sendType{}; // the last request that the window waits for

  Ref<UI_CharEquip> equipPanel;
  Ref<UI_Inventory> invenPanel;
  Ref<UI_PanelStatusInfo> statusPanel;
  Ref<UI_PanelReinforce> reinforcePanel;
  Ref<UI_PanelCombine> combinePanel;
  Ref<UI_PanelEquipGem> equipGemPanel;
  Ref<UI_PanelChangeOption> panel_itemChangeOption;
  Ref<UI_PanelSellItem> panel_SellItem;
  Ref<UI_PanelEnchantItem> panel_enchantItem;
  Ref<UI_PanelEnchantResult> panel_enchantResult;
  Ref<UI_PanelTranscendence> panel_transcendence;
  Ref<UI_PanelTranscendenceResult> panel_transcendenceResult;
  Ref<UI_PopupItemInfo> selectPopup, equipPopup; // of the touched piece, and of the worn one
  Ref<UI_PopupEtcItemInfo> etcItemPopup;
  Ref<UI_PopupUpgradeCostItem> upgradeCostItemPopup;
  Ref<UI_PanelUpgradeCostItem> upgradeCostItemPanel;
  Ref<UI_PanelBuyInvenBag> buyInvenPopup;

  // What is picked for the current tab (multi_selection.cpp). Equipment and books are told apart by their
  // unique ids, all else by table ids. Whoever picks keeps to the maximum.
  bool AddMultiSelectItem(SharedItem item); // false when it is picked already
  bool SubtractMultiSelectItem(const SharedItem& item); // false when it isn't
  SharedItem GetMultiSelectItem(int index) const; // none for an index that there isn't
  void ClearMultiSelectItem(); // the marks on the slots go too
  static int GetMaxSelectItemCount();
  SharedItems listMultiSelectedItems; // in the order of picking

  // Tabs and the way back (window_tabs.cpp). The window has the one entry on the back stack that a tab needs:
  // a panel's own close button calls BackButtonClick.
  void ShowTap(CHAR_MANAGEMENT_TAB tab, bool IsInit);
  void ShowEnchantResult(ITEM_ENCHANT_RESULT result, bool isGuard, SharedItem before, SharedItem after);
  void CloseEnchantResult();
  void ShowTranscendenceResult(int result, SharedItem item, SharedItem after, SharedItem used);
  void BackButton(); // what the back key does
  void BackButtonClick();
  void GotoInven();
  void GotoCombine();
  CHAR_MANAGEMENT_TAB CurTap = CHAR_MANAGEMENT_TAB::NONE;

  // The popups that it hosts (hosted_popups.cpp).
  void OpenSelectPopup(SharedItem item); // beside the worn one, if there is one
  void OpenEquipPopup(SharedItem item, eITEM_POPUP_TYPE type);
  void CloseSelectPopup();
  void CloseEquipPopup();
  void OpenWeaponEnchantTab(eITEM_POPUP_TYPE type); // of the worn weapon, if there is one
  void OpenEtcItemPopup(SharedItem item);
  void CloseEtcItemPopup();
  void OpenUpgradeCostItemPopup(SharedItem item);
  void OpenUpgradeCostItemPanel(ItemCategory category); // the same over the page of a piece
  void CloseUpgradeCostItemPopup(); // either
  void OpenBuyInvenPopup();
  void CloseBuyInvenPopup();
  void ActivateSortPopup(ItemSortType type);
  void OpenSellCostItem(ItemCategory category, SharedItem item);
  void SuccessItemUnBelong(std::int64_t id);
  void ClosePopupsAbout(std::span<const std::uint64_t> items); // by unique ids

  // Sorting, also for the other windows that list items (inventory_sorting.cpp). The lists are the caller's.
  ItemSortType GetSortType(ItemCategory category) const;
  void ChangeNextSortType(ItemCategory category);
  void ForgetOpeningOrder() { initSortType = ItemSortType::NONE; }
  SharedItems SortListData(ItemCategory category); // without what is worn; new ones first
  // The items with these unique ids come first. Leaves out what else is worn.
  SharedItems SortListData(ItemCategory category, std::span<const std::int64_t> first) const;
  SharedItems ExecuteSort(ItemCategory category, ItemSortType type, SharedItems items) const;
  // The best piece for that part of the set; none when it wears nothing worse.
  SharedItem Find_HighRankItem(std::int32_t set, ItemKind part) const;
  static int CompareItem_AuteEquip(const CommonClass::ItemInfo& left, const CommonClass::ItemInfo& right);

  // Quick slots and buffs (consumables.cpp).
  static void SendQuckSlotChange(std::uint16_t slot, std::uint32_t itemID); // 0 empties it
  // Whether the buff of that item, or one of its group, is on the hero.
  static bool CheckGroupBuffID(std::int32_t tableID);
  void UseBuffItem(std::int32_t tableID, bool isAutoUseConsumeItem); // asks first when buffs would overlap
  void OnClickConsumeAutoUse(); // fills the empty quick slots and uses all buffs
  void UpdateQuickEquipData(); // shows the set that is worn, and asks for the stats that it gives
  // Brings what the lesson is about to the front; false when he hasn't got it.
  bool TutorialItemSetting(QuestTutorial type);

  // The hero's figure and his power (character_model.cpp).
  void InitCharacter(std::int32_t id);
  void DressCharacter(std::span<const std::uint32_t> parts); // and lets his weapon and armour glow
  void ActiveCharacterRotate();
  void DeactiveCharacterRotate();
  Routine PlayTween();
  void UpdateMiniStat();
  void UpdateInvenCharacterTotalPower(float power);
  void OpenPopup_ViewPower(float before, float after);
  void OnClick_StatusInfo();

  // What follows once the bag or the hero has changed by an answer of the server. What is worn
  // (equipment_results.cpp):
  void RefreshStats();
  void RefreshWorn(ItemKind part);
  void ShowSet(std::int32_t set);
  void RefreshLockState(std::int64_t id, bool isLocked);
  // What has become better or worse (upgrade_results.cpp). None for a piece that is gone:
  void ShowFed(const SharedItem& item);
  void ShowCombined(const SharedItem& before, const SharedItem& item);
  void ShowEnchanted(ITEM_ENCHANT_RESULT result, bool isGuarded, const SharedItem& before,
                     const SharedItem& after);
  void ShowTranscended(int result, const SharedItem& before, const SharedItem& after, const SharedItem& used);
  void ShowOptions();
  void ShowGems(bool wasTakenOut);
  void ShowMadeStones();
  void ShowMadeItem(std::int32_t id, int amount); // one of them
  // What one more option or socket costs for a piece of that category; none without a row.
  static const TableDataOptionSlot* GetOptionSlotData(ItemCategory category, bool isAddOption);
  // What has been sold or used, and the hero's stats (other_results.cpp):
  void OnSold(std::span<const std::uint64_t> items);
  void OnTakenApart(std::span<const std::uint64_t> pieces);
  void OnItemUsed(const SharedItem& item, bool isPopupKept); // with what is left of it
  void Complete_ExpendInven();
  void ShowAllStats();
  void ShowBoughtPoints();
  void OnStatsChanged();
  void ScrollVeiwState(bool isEnabled);
  void UpdateMineExp();

 private:
  void FollowChanges();
  // A buff has no slot.
  struct QueuedItem {
    std::int32_t id = 0;
    std::optional<std::uint16_t> slot;
  };
  struct Glow {
    EffectType type{};
    Ref<SceneObject> effect; // lent by the scene's pool
  };

  bool BindStage();
  bool BindTree();
  bool BindPanels();
  bool AddPopups(Ref<SceneObject> center, std::string_view edition);
  Ref<SceneObject> MakeClone(ItemSlotSize size);

  void ShowTitle(CHAR_MANAGEMENT_TAB tab);
  void Layout(CHAR_MANAGEMENT_TAB tab);
  void OpenPanel(CHAR_MANAGEMENT_TAB tab);
  void GotoItemInfoPopup();

  void CloseHostedPopups();
  bool HideEtcItemPopup();
  void OnUpgradeCostItemPopupClosed();
  bool HideUpgradeCostItemPopup();

  void InitInvenSortData();
  Routine AutoUseNextConsumeItem(std::vector<QueuedItem> queue);
  void SendInvenCountUsePacket(std::int32_t tableID);

  Ref<SceneObject> FetchGlow(Glow& glow, EffectType type);
  void ReleaseModel();
  Routine SendStatusWindow();

  bool ShowsItemPopup() const;
  bool ReloadSelectedItem();
  bool IsStillChosen(const SharedItem& item) const;
  void ShowAnew();

  bool ObjectInit = false;
  Ref<SceneObject> Character; // the stage with his figure
  Ref<SceneObject> UIBody; // all widgets
  Ref<SceneObject> curCharModel, ItemClone_Big, ItemClone_Small;
  Ref<Camera> char_camera;
  Glow EnChantNode, Armor_EnChantNode;
  Ref<SceneObject> miniStatPanel, bg_dimmed, managementGroup, groupTicket;
  Ref<UI_MiniStatus> miniStat;
  Ref<UI_ViewPower> panel_view_power;
  Ref<UI_PopupSortInfo> sortInfoPopup;
  Ref<TopBar> topBar;
  std::optional<WindowLight> light;
  BackEntry windowEntry, tabEntry, etcEntry, gemEntry;

  ItemSortType initSortType = ItemSortType::NONE; // of the first tab, until a tab or the order is touched
  std::map<ItemCategory, ItemSortType> dicCurSortType;
  std::int64_t findId = 0; // the item that a lesson is about
  RoutineHandle autoUse;
  bool isAsking = false; // whether a buff may be wasted
};
