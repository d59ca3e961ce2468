#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "core/effects/window_light.h"
#include "engine/scene/object.h"
#include "gear/items/item_tabs.h"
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
  GACHA_DISPLAY,
  TYPE_POTION, // for an empty quick slot
  TYPE_TALISMAN // for an empty quick slot
};

// The character window: the hero, what he wears and what he carries. Every panel that works on his items is a
// tab or a popup of this window, and uses its public fields. One object exists for the whole run of the
// program. Each topic below has a source file of its own.
class UI_CharManagement : public Component {
 public:
  static inline Ref<UI_CharManagement> instance;
  static Ref<UI_CharManagement> Opened() { return instance && instance->IsInventory ? instance : nullptr; }

  static constexpr int EQUIP_ITEM_MAX = 8;
  static constexpr int ITEM_RANDOM_OPTION_MAX = 7, ITEM_GEM_INFO_MAX = 4; // for one item
  static constexpr int REMAIN_COMBINE_EQUIP_ITEM_SELECT_MAX = 2, REMAIN_COMBINE_SUB_STONE_SELECT_MAX = 1;
  static constexpr std::int32_t costume_quick_equip = 10; // number of the costume set

  static void Describe(Kind<UI_CharManagement>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // The window (character_window.cpp).
  static void Open(ItemCategory tab = ItemCategory::NONE, ItemSortType sort = ItemSortType::NONE);
  bool ObjectSetting(); // creates the window's parts if needed; returns false if one is missing
  void OpenInventory(ItemCategory tab, ItemSortType sort); // NONE: as the player left it
  void GotoLobby(); // closes the window
  void AllBackButton();
  void TopInfoSetting();
  void RefreshInventory(); // call when the bag's items have changed
  // Returns the hidden slot that lists copy, or null while the window is closed.
  Ref<SceneObject> GetItemSlot(ItemSlotSize size) const;

  bool IsInventory = false; // true while the window is open
  std::int32_t curCharId = 0; // class of the hero who is shown
  std::int32_t select_quick_equip = 0; // set of equipment that is shown
  ItemCategory category_tab = ItemCategory::ARMS; // category that the bag shows
  ItemCategory category_selltab =
      ItemCategory::NONE; // category that the sale showed last; NONE after the player has left the sale
  ItemSlotSize item_slot_size{1};

  // Shared by the tabs, the popups and the handlers of server answers.
  SharedItem SelectedItem; // item on which the current tab works
  SharedItem SelectEquipItem; // item that the hero wears on the same part of his body as `SelectedItem`
  SharedItem CompareSelectItem; // item that is compared with the worn one
  eITEM_POPUP_TYPE detailPopupState{}; // how the popups of equipment were opened
  eINVEN_PACKET_SEND_TYPE sendType{}; // last request whose answer the window awaits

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
  Ref<UI_PopupItemInfo> selectPopup, equipPopup; // popups of the touched item and of the worn one
  Ref<UI_PopupEtcItemInfo> etcItemPopup;
  Ref<UI_PopupUpgradeCostItem> upgradeCostItemPopup;
  Ref<UI_PanelUpgradeCostItem> upgradeCostItemPanel;
  Ref<UI_PanelBuyInvenBag> buyInvenPopup;

  // Items that are picked for the current tab (multi_selection.cpp). Equipment and books are identified by
  // their unique ids, all else by table ids. The caller checks GetMaxSelectItemCount.
  bool IsPicked(const SharedItem& item) const;
  bool AddMultiSelectItem(SharedItem item); // returns false if it is already picked
  bool SubtractMultiSelectItem(const SharedItem& item); // returns false if it isn't picked
  SharedItem GetMultiSelectItem(int index) const; // returns null if the index is out of range
  void ClearMultiSelectItem(); // also removes the marks on the slots
  static int GetMaxSelectItemCount();
  SharedItems listMultiSelectedItems; // in the order of picking

  // Tabs and the way back (window_tabs.cpp). The window adds the current tab's entry to the back stack. So a
  // panel's own close button calls BackButtonClick.
  void ShowTap(CHAR_MANAGEMENT_TAB tab, bool isInit);
  void ShowEnchantResult(ITEM_ENCHANT_RESULT result, bool isGuard, SharedItem before, SharedItem after);
  void CloseEnchantResult();
  void ShowTranscendenceResult(int result, SharedItem item, SharedItem after, SharedItem used);
  void BackButton(); // called by the back key
  void BackButtonClick();
  void GotoInven();
  void GotoCombine();
  CHAR_MANAGEMENT_TAB CurTap = CHAR_MANAGEMENT_TAB::NONE;

  // Popups that the window opens (hosted_popups.cpp).
  void OpenSelectPopup(SharedItem item); // also shows the worn item for comparison, if there is one
  void OpenEquipPopup(SharedItem item, eITEM_POPUP_TYPE type);
  void CloseSelectPopup();
  void CloseEquipPopup();
  void OpenWeaponEnchantTab(eITEM_POPUP_TYPE type); // for the worn weapon, if there is one
  void OpenEtcItemPopup(SharedItem item);
  void CloseEtcItemPopup();
  void OpenUpgradeCostItemPopup(SharedItem item);
  // Same as OpenUpgradeCostItemPopup, but opens over the tab of an item.
  void OpenUpgradeCostItemPanel(ItemCategory category);
  void CloseUpgradeCostItemPopup(); // closes the popup or the panel
  void OpenBuyInvenPopup();
  void CloseBuyInvenPopup();
  void ActivateSortPopup(ItemSortType type);
  void OpenSellCostItem(ItemCategory /*category*/, SharedItem item);
  void SuccessItemUnBelong(std::int64_t id);
  void ClosePopupsAbout(std::span<const std::uint64_t> items); // by unique ids

  // Sorting, also for other windows that list items (inventory_sorting.cpp). Callers may change the returned
  // lists.
  ItemSortType GetSortType(ItemCategory category) const;
  void ChangeNextSortType(ItemCategory category);
  SharedItems SortListData(ItemCategory category); // without worn items; new ones first
  // The items with the unique ids in `first` come first. Leaves out other worn items. Nothing calls this.
  SharedItems SortListData(ItemCategory category, std::span<const std::int64_t> first) const;
  SharedItems ExecuteSort(ItemCategory category, ItemSortType type, SharedItems items) const;

  // Automatic equipping (better_items.cpp).
  // Returns the best item for that part, or null if the hero is as strong with what the set has there.
  SharedItem Find_HighRankItem(std::int32_t set, ItemKind part) const;
  static int CompareItem_AuteEquip(const CommonClass::ItemInfo& left, const CommonClass::ItemInfo& right);

  // Quick slots and buffs (consumables.cpp).
  static void SendQuckSlotChange(std::uint16_t slot, std::uint32_t itemID); // 0 empties it
  // Returns true if the hero has the buff of that item, or another one of its group.
  static bool CheckGroupBuffID(std::int32_t tableID);
  // Asks the player first if buffs would overlap.
  void UseBuffItem(std::int32_t tableID, bool isAutoUseConsumeItem);
  void OnClickConsumeAutoUse(); // fills the empty quick slots and uses all buffs
  void UpdateQuickEquipData(); // shows the worn set, and requests its stats
  // Moves the item of the lesson to the front of the list. Returns false if the player doesn't have it.
  bool TutorialItemSetting(QuestTutorial type);

  // The hero's figure and power (character_model.cpp).
  void InitCharacter(std::int32_t id);
  void DressCharacter(std::span<const std::uint32_t> parts); // also adds the glow of his weapon and armour
  void ActiveCharacterRotate();
  void DeactiveCharacterRotate();
  Routine PlayTween();
  void UpdateMiniStat();
  void UpdateInvenCharacterTotalPower(float power);
  void OpenPopup_ViewPower(float before, float after);
  void OnClick_StatusInfo();

  // Called after an answer of the server has changed the bag or the hero. Worn equipment
  // (equipment_results.cpp):
  void RefreshStats();
  void RefreshWorn(ItemKind part);
  void ShowSet(std::int32_t set);
  void RefreshLockState(std::int64_t id, bool isLocked);
  // Improved or damaged items (upgrade_results.cpp). Items that no longer exist are null:
  void ShowFed(const SharedItem& item);
  void ShowCombined(const SharedItem& before, const SharedItem& item);
  void ShowEnchanted(ITEM_ENCHANT_RESULT result, bool isGuarded, const SharedItem& before,
                     const SharedItem& after);
  void ShowTranscended(int result, const SharedItem& before, const SharedItem& after, const SharedItem& used);
  void ShowOptions();
  void ShowGems(bool wasTakenOut);
  void ShowMadeStones();
  void ShowMadeItem(std::int32_t id, int amount); // shows that `amount` of the item have been made
  // Returns the row with the price of one more option or socket for that category, or null.
  static const TableDataOptionSlot* GetOptionSlotData(ItemCategory category, bool isAddOption);
  // Sold and used items, and the hero's stats (other_results.cpp):
  void OnSold(std::span<const std::uint64_t> items);
  void OnTakenApart(std::span<const std::uint64_t> pieces);
  void OnItemUsed(const SharedItem& item, bool isPopupKept); // `item` holds the remaining amount
  void Complete_ExpendInven();
  void ShowAllStats();
  void ShowBoughtPoints();
  void OnStatsChanged();
  void ScrollVeiwState(bool isEnabled);
  void UpdateMineExp();

 private:
  void FollowChanges();
  // An item that OnClickConsumeAutoUse will use. `slot` is empty if it gives a buff.
  struct QueuedItem {
    std::int32_t id = 0;
    std::optional<std::uint16_t> slot;
  };
  struct Glow {
    EffectType type{};
    Ref<SceneObject> effect; // from the scene's pool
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

  bool isBound = false;
  Ref<SceneObject> character; // the hero's figure and its background
  Ref<SceneObject> uiBody; // all widgets
  Ref<SceneObject> curCharModel, itemCloneBig, itemCloneSmall;
  Ref<Camera> charCamera;
  Glow enchantNode, armorEnchantNode;
  Ref<SceneObject> miniStatPanel, bgDimmed, managementGroup, groupTicket;
  Ref<UI_MiniStatus> miniStat;
  Ref<UI_ViewPower> powerPanel;
  Ref<UI_PopupSortInfo> sortInfoPopup;
  Ref<TopBar> topBar;
  std::optional<WindowLight> light;
  BackEntry windowEntry, tabEntry, etcEntry, gemEntry;

  // Order of the next list only. NONE if the list follows the order of its category.
  ItemSortType initSortType = ItemSortType::NONE;
  std::map<ItemCategory, ItemSortType> currentSortTypes;
  std::int64_t findId = 0; // unique id of the item that a lesson is about
  RoutineHandle autoUse;
  bool isAsking = false; // true while the player is asked whether to use an overlapping buff
};
