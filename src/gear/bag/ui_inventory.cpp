/*
 * Runs the bag page of the character window: its tabs, grid, counts and buttons. ShowTab,
 * ShowCounts, the grid's item source and several button handlers read curInvenTab, so it has to be
 * set before they run. InitInventory builds the page, ResetInventory moves to another tab, and
 * UpdateInventory refills what is there. The window holds the sort order and the picked items and
 * opens the popups, so it must exist while this page is used.
 */
#include "gear/bag/ui_inventory.h"

#include "core/helpers/common_data.h"
#include "core/settings/edition.h"
#include "engine/base/color.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/better_items.h"
#include "gear/bag/items_in_bag.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/items/put_on.h"
#include "gear/items/quest_gate.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_identity.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Inventory);

using CharWindow = UI_CharManagement;

namespace {

// Categories count from 1 and tabs from 0, so category 1 is tab 0; ShowCounts goes the other way
// with tab + 1.
int TabOf(ItemCategory category) {
  return static_cast<int>(category) - 1;
}

ItemCategory Next(ItemCategory category) {
  return ItemCategory{static_cast<std::int32_t>(category) + 1};
}

// Leaves out locked items.
int CountUnworn(ItemCategory first, ItemCategory last) {
  int count = 0;
  for (ItemCategory category = first; category <= last; category = Next(category))
    count += Bag().GetCategoryItemCount(category, {.ignoresLocked = true});
  return count;
}

// Returns true if the bag has equipment for the hero's class that needs a higher level.
bool HasPieceForLater() {
  for (auto part = static_cast<int>(ItemKind::HEAD); part <= static_cast<int>(ItemKind::MAPAE); ++part) {
    for (const SharedItem& item : Bag().GetFindItems_Kind(ItemKind{part}, true)) {
      // An item without a table row is skipped. A piece for exactly the hero's level doesn't count
      // either, as it could be worn now.
      const auto* row = EquipmentRow(item->GetTableID());
      if (row && item->equip_job == CharWindow::instance->curCharId &&
          row->item_equiplevel > UserInfo::instance().GetLevel())
        return true;
    }
  }
  return false;
}

} // namespace

void UI_Inventory::Describe(Kind<UI_Inventory>& kind) {
  using Self = UI_Inventory;
  kind.Widget("Taps", &Self::invenTap);
  kind.Member("listTabCount", &Self::listTabCount);
  kind.Widget("LB_InvenCount", &Self::bagCountLabel);
  kind.Widget("ItemEmptyLabel", &Self::itemEmptyLabel);
  kind.Widget("Btn_ChangeSlotSize", &Self::changeSlotSizeButton);
  kind.Widget("Group_Btn_Equip", &Self::equipGroup);
  kind.Widget("Group_Btn_Equip/Btn_Sort", &Self::equipSortButton);
  kind.Widget("Group_Btn_Etc", &Self::etcGroup);
  kind.Widget("Group_Btn_Etc/Btn_Sort", &Self::etcSortButton);
  kind.Widget("Group_Btn_Etc/Btn_AutoUse", &Self::autoUseButton);
  kind.Widget("Group_SellDisassemble", &Self::sellGroup);
  kind.Widget("Group_SellDisassemble/Btn_SellAndDisassemble", &Self::sellAndDisassembleButton);
  kind.Widget("Group_SellDisassemble/Btn_SellAndDisassemble/Group_SellAndDisassemble", &Self::sellMenu);
  kind.Widget("Group_SellDisassemble/Btn_AllDisassemble", &Self::allDisassembleButton);
  kind.Widget("Btn_AllSell", &Self::allSellButton);
  kind.Operation("OnTouch_Tab", &Self::OnTouch_Tab);
  kind.Operation("OnTouch_StoneTab", &Self::OnTouch_StoneTab);
  kind.Operation("OnTouch_ConsumTab", &Self::OnTouch_ConsumTab);
  kind.Operation("OnClick_ChangeSlotSize", &Self::OnClick_ChangeSlotSize);
  kind.Operation("OnClick_Sort", &Self::OnClick_Sort);
  kind.Operation("OnClick_SellAndDisassemble", &Self::OnClick_SellAndDisassemble);
  kind.Operation("OnClick_SellItem", &Self::OnClick_SellItem);
  kind.Operation("OnClick_AllDisassemble", &Self::OnClick_AllDisassemble);
  kind.Operation("OnClick_ExtendInven", &Self::OnClick_ExtendInven);
  kind.Operation("OnClick_AutoEquip", &Self::OnClick_AutoEquip);
  kind.Operation("OnClickConsumeAutoUse", &Self::OnClickConsumeAutoUse);
}

void UI_Inventory::OnCreate() {
  scroll_item = Object().GetOrAdd<UI_InvenScroll>();
  scroll_item->InitInvenScroll(*Object().Find("Scroll View"));
  // Gives the reason why sorting isn't possible; an empty text lets the button work. The check for
  // auto use below keeps a copy of this lambda, because the local one is gone once OnCreate
  // returns.
  const auto whyNotSort = [this] {
    return scroll_item->GetItemListCount() > 0 ? std::string() : Text("IDS_Inven_Not_Item");
  };
  equipSortButton->AllowUnless(whyNotSort);
  etcSortButton->AllowUnless(whyNotSort);
  autoUseButton->AllowUnless([this, whyNotSort] {
    return curInvenTab == ItemCategory::CONSUM ? whyNotSort() : Text("IDS_Item_NotForAutoUse");
  });
}

void UI_Inventory::InitInventory(ItemCategory tab, ItemSlotSize size, bool isInitInvenTab) {
  CharWindow& window = *CharWindow::instance;
  // Set before the grid is built, because SetInvenScroll calls the item source at once. The source
  // reads curInvenTab anew each time, so a change of tab needs no new callbacks.
  curInvenTab = window.category_tab = tab;
  curSlotSize = size;
  SetShownMenu(false);
  // InitTab also goes back to the tabs of equipment, so OnClick_ChangeSlotSize passes false to
  // stay on the costumes if they are open.
  if (isInitInvenTab) invenTap->InitTab("bg_tab_02_on", "bg_tab_02_off");
  ShowTab();
  changeSlotSizeButton->SetSprite(Button::State::Normal,
                                  size == ItemSlotSize::Big ? "btn_list_01" : "btn_list_02");
  scroll_item->SetInvenScroll(
      [this] { return CharWindow::instance->SortListData(curInvenTab); }, CHAR_MANAGEMENT_TAB::INVEN, size,
      [this](const SharedItem& item, UI_ItemObjectSlot& slot) { SetSlotData(item, slot); });
  ShowCounts();
}

void UI_Inventory::UpdateInventory(INVEN_SCROLL_UPDATE_TYPE type) {
  CharWindow& window = *CharWindow::instance;
  window.category_tab = curInvenTab;
  // The tabs' marks are drawn before ClearNewItemCount runs, so they stay visible until the tabs
  // are next drawn.
  ShowTab();
  scroll_item->UpdateScroll(type);
  ShowCounts();
  Bag().ClearNewItemCount(curInvenTab); // the player has now seen them
}

void UI_Inventory::ShowTab() {
  invenTap->SetInvenTab(TabOf(curInvenTab));
  invenTap->SetActiveTabLabel(TabOf(curInvenTab));
  for (ItemCategory category = ItemCategory::ARMS; category < ItemCategory::MAX; category = Next(category))
    invenTap->SetNewMark(TabOf(category), Bag().CheckNewCategory(category));
}

void UI_Inventory::ShowCounts() {
  UpdateInvenSize();
  // Locked items are included here, so a tab can show 5 while OnClick_AutoEquip finds nothing to
  // put on.
  for (int tab = 0; tab < std::ssize(listTabCount); ++tab)
    listTabCount[tab]->SetText(
        std::to_string(Bag().GetCategoryItemCount(ItemCategory{tab + 1}, {.ignoresLocked = false})));
  SetShown(itemEmptyLabel, Bag().GetCategoryItemCount(curInvenTab, {.ignoresLocked = false}) == 0);
  UpdateBtnGroup();
}

void UI_Inventory::UpdateBtnGroup() {
  // There are three cases. Equipment gets its own group plus the sale menu, or the button
  // allSellButton in the Kw edition. Costumes get the sale group with only allDisassembleButton in
  // it. The rest get etcGroup. The first test relies on the enum having no other categories before
  // ACCESSORY.
  const bool isEquipment = curInvenTab <= ItemCategory::ACCESSORY,
             isCostume = GameItem::IsCostumeCategory(curInvenTab);
  SetShown(equipGroup, isEquipment);
  SetShown(etcGroup, !isEquipment && !isCostume);
  SetShown(sellGroup, isCostume || (isEquipment && !IsKwEdition()));
  SetShown(sellAndDisassembleButton, isEquipment);
  SetShown(allDisassembleButton, isCostume);
  SetShown(allSellButton, isEquipment && IsKwEdition());
}

void UI_Inventory::SetShownMenu(bool isShown) {
  SetShown(sellMenu, isShown);
}

void UI_Inventory::SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::INVEN);
  slot.SetSlotData(item, curSlotSize);
  slot.SetNewMark(IsMarkedNew(*item));
  // The mark is read from the window's picks at each fill, so a slot that is refilled with another
  // item doesn't keep the mark of the one before.
  slot.ShowSelectMark(CharWindow::instance->IsPicked(item));
}

void UI_Inventory::ResetInventory(ItemCategory tab) {
  curInvenTab = tab;
  SetShownMenu(false);
  UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::RESET);
}

void UI_Inventory::UpdateInvenSize() {
  const int held = Bag().GetCurInvenItemAmount(), most = Bag().GetMaxInvenSize();
  bagCountLabel->SetText(fmt::format("{}/{}", held, most));
  // A full bag changes the colour: 99/100 keeps the default, 100/100 gets color_lack.
  bagCountLabel->color = held < most ? Color() : CommonData::color_lack;
}

void UI_Inventory::ClearPrevInvenTabSetting() {
  CharWindow::instance->CloseUpgradeCostItemPopup();
  CharWindow::instance->ClearMultiSelectItem();
  // This must run while curInvenTab is still the tab being left, so OnTouch_Tab calls this method
  // before ResetInventory.
  Bag().ClearNewItemCount(curInvenTab);
}

void UI_Inventory::OnTouch_Tab(ItemCategory tab) {
  ClearPrevInvenTabSetting();
  ResetInventory(tab);
}

void UI_Inventory::OnTouch_StoneTab() {
  OnTouch_Tab(ItemCategory::STONE);
}

void UI_Inventory::OnTouch_ConsumTab() {
  OnTouch_Tab(ItemCategory::CONSUM);
}

void UI_Inventory::OnClick_ChangeSlotSize() {
  // A plain update isn't enough, because the slots have to be created again from the other
  // template.
  InitInventory(curInvenTab, curSlotSize == ItemSlotSize::Big ? ItemSlotSize::Small : ItemSlotSize::Big,
                false);
}

void UI_Inventory::OnClick_Sort() {
  CharWindow& window = *CharWindow::instance;
  // The sort type moves on first, so that the refreshed list and the popup both use the new one.
  window.ChangeNextSortType(curInvenTab);
  UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
  window.ActivateSortPopup(window.GetSortType(curInvenTab));
}

void UI_Inventory::OnClick_SellAndDisassemble() {
  SetShownMenu(!sellMenu->Active());
}

void UI_Inventory::OnClick_SellItem() {
  if (!LockedByQuest(TeachingQuest::Combining))
    CharWindow::instance->ShowTap(CHAR_MANAGEMENT_TAB::SELL_ITEM, true);
}

void UI_Inventory::OnClick_AllDisassemble() {
  CharWindow::instance->ShowTap(CHAR_MANAGEMENT_TAB::ALL_DISASSEMBLE, true);
}

void UI_Inventory::OnClick_ExtendInven() {
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(CharWindow::instance->curCharId);
  // A missing row is treated like a reached limit. With inven_limit 200, a size of 200 gets the
  // tooltip and 195 opens the popup.
  if (!row || row->inven_limit <= Bag().GetMaxInvenSize()) return ShowTooltipText("IDS_Inventory_ExpandFull");
  CharWindow::instance->OpenBuyInvenPopup();
}

void UI_Inventory::OnClick_AutoEquip() {
  using enum ItemCategory;
  const CharWindow& window = *CharWindow::instance;
  const bool isCostume = GameItem::IsCostumeCategory(curInvenTab);
  // Costumes are counted on a costume tab and equipment on all others, even on those of stones or
  // consumables.
  const int free = isCostume ? CountUnworn(COSTUME_ARMS, COSTUME_PAYMENT) : CountUnworn(ARMS, ACCESSORY);
  if (free < 1) return ShowTooltipText("IDS_Inventory_Msg_AutoEquipFail");

  const std::int32_t set = isCostume ? CharWindow::costume_quick_equip : window.select_quick_equip;
  const SharedItems better = FindBetterItems(window.curCharId, set);
  // Better items for other sets only add a tooltip; if this set has some too, the question still
  // follows.
  if (!isCostume && HaveOtherSetsBetter(window.curCharId, set)) {
    ShowTooltipText("IDS_Inventory_Msg_AutoEquipOtherSet");
    if (better.empty()) return;
  } else if (better.empty()) {
    // Nothing better was found, so the tooltip gives the reason: a piece that needs a higher
    // level, or no better item at all. Costumes get the second without a search.
    return ShowTooltipText(!isCostume && HasPieceForLater() ? "IDS_Inventory_Msg_AutoEquipLevel"
                                                            : "IDS_Inventory_Msg_AutoEquipComp");
  }
  AskToPutOnAll(better, set);
}

void UI_Inventory::OnClickConsumeAutoUse() {
  CharWindow::instance->OnClickConsumeAutoUse();
}
