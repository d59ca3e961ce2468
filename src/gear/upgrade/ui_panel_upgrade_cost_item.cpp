/*
 * Lists the items of one category for a popup beside it and marks the one that is chosen.
 * OpenPopup stores the category and the choice first and then sets up the list through
 * ChangeSlotSize, whose two callbacks read that state each time they run. A later change of the
 * choice goes through UpdateUpgradeCostItem, which informs the popup and asks the list for a
 * refresh only.
 */
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/upgrade/ui_popup_upgrade_cost_item.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"

COMPONENT(UI_PanelUpgradeCostItem);

using Window = UI_CharManagement;

void UI_PanelUpgradeCostItem::Describe(Kind<UI_PanelUpgradeCostItem>& kind) {
  using Self = UI_PanelUpgradeCostItem;
  kind.Widget("Group_Materials", &Self::upgradeCostItemGroup);
  kind.Widget("Group_Materials/List/Title", &Self::title);
  kind.Widget("Group_Materials/List/lb_no_items", &Self::noItemsLabel);
  kind.Widget("Group_Materials/List/Btn_ChangeSlotSize", &Self::changeSlotSizeButton);
  kind.Operation("OnClick_ChangeSlotSize", &Self::OnClick_ChangeSlotSize);
}

void UI_PanelUpgradeCostItem::OnCreate() {
  listView = Object().GetOrAdd<UI_InvenScroll>();
  listView->InitInvenScroll(*upgradeCostItemGroup->Find("List/Scroll View"), noItemsLabel);
}

void UI_PanelUpgradeCostItem::OpenPopup(ItemCategory category, const SharedItem& item) {
  isActivePanel = true;
  pageType = category;
  chosen = item;
  upgradeCostItemGroup->SetActive(true);
  // The text key ends in the number of the category, so a category with the value 3 takes its
  // title from IDS_Bag_Tab_3.
  title->SetText(Text(fmt::format("IDS_Bag_Tab_{}", static_cast<int>(category))));
  Window::instance->upgradeCostItemPopup->OpenPopup(category, item);
  // The size stays as it is. The call is needed because it gives the list its callbacks.
  ChangeSlotSize(curSlotSize);
}

void UI_PanelUpgradeCostItem::ClosePopup() {
  isActivePanel = false;
  chosen = nullptr;
  upgradeCostItemGroup->SetActive(false);
}

void UI_PanelUpgradeCostItem::UpdateUpgradeCostItem(const SharedItem& item) {
  chosen = item;
  Window::instance->upgradeCostItemPopup->UpdateUpgradeCostItem(item);
  listView->UpdateScroll(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
}

// Updates the list. Keeps the chosen material until it is used up.
void UI_PanelUpgradeCostItem::Refresh() {
  if (!isActivePanel) return;
  // Looks the material up again by its table id, since the stored item may have been used up in
  // the meantime. With nothing chosen, the lookup runs with 0.
  const std::int32_t id = chosen ? chosen->GetTableID() : 0;
  UpdateUpgradeCostItem(GameItem::instance->GetInventoryItem(id, id));
}

void UI_PanelUpgradeCostItem::OnClick_ChangeSlotSize() {
  ChangeSlotSize(curSlotSize == ItemSlotSize::Big ? ItemSlotSize::Small : ItemSlotSize::Big);
}

void UI_PanelUpgradeCostItem::ChangeSlotSize(ItemSlotSize size) {
  curSlotSize = size;
  changeSlotSizeButton->SetSprite(Button::State::Normal,
                                  size == ItemSlotSize::Big ? "btn_list_01" : "btn_list_02");
  listView->SetInvenScroll(
      [this] { return Window::instance->SortListData(pageType); },
      CHAR_MANAGEMENT_TAB::UPGRADE_COST_ITEM_POPUP, size,
      [this](const SharedItem& item, UI_ItemObjectSlot& slot) { SetSlotData(item, slot); });
}

void UI_PanelUpgradeCostItem::SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::UPGRADE_COST_ITEM_POPUP);
  slot.SetSlotData(item, curSlotSize);
  // Compares table ids rather than pointers, so the mark stays when Refresh replaces the chosen
  // item with another object of the same kind.
  slot.ShowSelectMark(chosen && chosen->GetTableID() == item->GetTableID());
}
