// Handling of touches on items. The effect depends on which windows are open.
#include <ranges>

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/notices.h"
#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/books/ui_journal_item_book.h"
#include "gear/books/ui_journal_item_book_kw.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/skills/ui_panel_skill_book.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/upgrade/ui_panel_combine.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"

using CommonClass::ItemInfo;
using Slot = UI_ItemObjectSlot;
using Window = UI_CharManagement;

namespace {

constexpr Vec3 detailPlace(320, -10, 0);
constexpr std::string_view tooMany = "IDS_Inventory_Msg_SelectLimit";

// Flips the slot's mark and updates the window's picks to match. The flag must be set first,
// because TouchItem shows no mark without it. Callers read isSelected before this call as the old
// state and after it as the new one.
void Toggle(Slot& slot) {
  slot.isShowTouchImage = true;
  slot.SetMultiSelectItem();
}

bool IsFull(const Window& window) {
  return std::ssize(window.listMultiSelectedItems) >= Window::GetMaxSelectItemCount();
}

void ShowDetails(const ItemInfo& item) {
  if (item.equip_item) CommonMethod::CreateEventOpenPopupDetailItem(item.equip_item, detailPlace);
}

// Picks a gem or a stone and opens its popup. Only one can be picked at a time.
void PickUpgradeItem(Slot& slot, Window& window) {
  // A new pick first closes the other popup and drops the earlier pick; clearing after Toggle
  // would drop the new pick as well.
  if (!slot.isSelected) {
    window.CloseEtcItemPopup();
    // Leave a tab that was opened from the popup of equipment.
    if (window.CurTap != CHAR_MANAGEMENT_TAB::INVEN) window.GotoInven();
    window.ClearMultiSelectItem();
  }
  Toggle(slot);
  if (slot.isSelected) return window.OpenUpgradeCostItemPopup(slot.itemInfo);
  window.CloseUpgradeCostItemPopup();
}

void OpenItem(Slot& slot, Window& window) {
  using enum ItemCategory;
  const ItemInfo& item = *slot.itemInfo;
  // In the KW edition a touch on an unmarked stone opens its ordinary item popup instead. A stone
  // that is already marked still goes to PickUpgradeItem, so its mark can be removed.
  const bool upgrades = item.item_category == GEM ||
                        (item.item_category == STONE &&
                         (slot.isSelected || !IsKwEdition())); // a touch deselects a stone in all editions
  // Opening a popup leaves no mark; PickUpgradeItem turns the flag on again through Toggle.
  slot.isShowTouchImage = false;
  if (upgrades) {
    PickUpgradeItem(slot, window);
  } else if (!slot.isSelected) {
    // Relies on the order of ItemCategory: everything from ARMS to ACCESSORY counts as wearable.
    const bool worn = item.item_variety == ItemVariety::NORMAL && item.item_category >= ARMS &&
                      item.item_category <= ACCESSORY;
    worn || item.isCostume ? window.OpenSelectPopup(slot.itemInfo) : window.OpenEtcItemPopup(slot.itemInfo);
  }
}

// The touched item is material for SelectedItem, which must have a row in the equipment table.
// Once SelectedItem is at its highest level, the touch is refused even for removing a mark.
void PickToLevelUp(Slot& slot, Window& window) {
  const auto* row = window.SelectedItem ? EquipmentRow(window.SelectedItem->GetTableID()) : nullptr;
  if (!row || !window.reinforcePanel) return;
  if (window.SelectedItem->GetLevel() >= row->maxlv) return ShowTooltipText("IDS_Inventory_Msg_ReachLimit");
  // The limits apply to new picks, so a marked material can be removed although the list is full.
  if (!slot.isSelected && (window.reinforcePanel->GetSelectMaterialMaxLv() || IsFull(window)))
    return ShowTooltipText(tooMany);
  Toggle(slot);
  window.reinforcePanel->SetMaterialItem(window.listMultiSelectedItems);
}

// Counts what is picked before the touched item is added, so a limit of N refuses the pick that
// follows N matching ones. Equipment counts within its own category; for other items the picked
// UPGRADE_SUB_STONE items count.
bool HasRoomToCombine(const ItemInfo& item, const SharedItems& picked) {
  if (item.GetProductType() == ProductType::Equip)
    return std::ranges::count(picked, item.item_category, &ItemInfo::item_category) <
           Window::REMAIN_COMBINE_EQUIP_ITEM_SELECT_MAX;
  return std::ranges::count(picked, ItemKind::UPGRADE_SUB_STONE, &ItemInfo::item_kind) <
         Window::REMAIN_COMBINE_SUB_STONE_SELECT_MAX;
}

void PickToCombine(Slot& slot, Window& window) {
  const ItemInfo& item = *slot.itemInfo;
  if (!slot.isSelected && !HasRoomToCombine(item, window.listMultiSelectedItems))
    return ShowTooltipText(tooMany);
  const auto combined = window.SelectedItem ? window.SelectedItem->equip_item : nullptr;
  // Refuses the touch once the item to be combined has all its random options; without a selected
  // item there is nothing to check. The message depends on the touched material.
  if (combined && std::ssize(combined->RandomAbility) >= Window::ITEM_RANDOM_OPTION_MAX)
    return ShowTooltipText(item.GetProductType() == ProductType::Equip ? "IDS_Stone_EquipSlotErr"
                                                                       : "IDS_Stone_SubSlotErr");
  Toggle(slot);
  if (window.combinePanel) window.combinePanel->ChangeCombineMaterialItem(window.listMultiSelectedItems);
}

void PickToSell(Slot& slot, Window& window) {
  if (!slot.isSelected && IsFull(window)) return ShowTooltipText(tooMany);
  Toggle(slot);
  if (window.panel_SellItem) window.panel_SellItem->ChangeSelectSellItem(window.listMultiSelectedItems);
}

void PickGem(Slot& slot, Window& window) {
  // Clearing before Toggle keeps at most one gem picked.
  if (!slot.isSelected) window.ClearMultiSelectItem();
  Toggle(slot);
  if (window.equipGemPanel) window.equipGemPanel->ChangeEquipGemInfo(slot.isSelected, slot.itemInfo);
}

// Picked items must differ in kind, and a piece of equipment must also differ from the others in
// category.
bool HasRoomToTranscend(const ItemInfo& item, const SharedItems& picked) {
  const bool isEquipment = item.GetProductType() == ProductType::Equip;
  return std::ranges::none_of(picked, [&](const SharedItem& other) {
    return other->item_kind == item.item_kind || (isEquipment && other->item_category == item.item_category);
  });
}

void PickToTranscend(Slot& slot, Window& window) {
  const ItemInfo& item = *slot.itemInfo;
  // The item can be among the picks while this slot has no mark; then the touch shows its details
  // instead of picking it again.
  if (!slot.isSelected && window.IsPicked(slot.itemInfo)) return ShowDetails(item);
  if (!slot.isSelected && !HasRoomToTranscend(item, window.listMultiSelectedItems))
    return ShowTooltipText(tooMany);
  const auto type =
      window.panel_transcendence ? window.panel_transcendence->transcendenceType : Transcendence_Type::SELECT;
  // A new piece must bring what the chosen type works on: a QualityGrade other than 0 for
  // GEMSOCKET, at least one random option for OPTION. Without a panel the type is SELECT, and
  // neither check applies.
  if (!slot.isSelected && item.equip_item) {
    if (type == Transcendence_Type::GEMSOCKET && item.equip_item->QualityGrade == 0)
      return ShowTooltipText("IDS_IDS_Transcendence_Soket_Empty");
    if (type == Transcendence_Type::OPTION && item.equip_item->RandomAbility.empty())
      return ShowTooltipText("IDS_IDS_Transcendence_Option_Empty");
  }
  Toggle(slot);
  if (window.panel_transcendence)
    window.panel_transcendence->ChangeMaterialItem(window.listMultiSelectedItems);
}

void OnClick_InvenPage(Slot& slot, Window& window) {
  using enum CHAR_MANAGEMENT_TAB;
  // Goes by the slot's own tabType, not by the window's CurTap, so slots of the same window can
  // react differently.
  switch (slot.tabType) {
    case INVEN:
      return OpenItem(slot, window);
    case REINFORCE:
      return PickToLevelUp(slot, window);
    case COMBINE:
      return PickToCombine(slot, window);
    case EQUIPGEM:
      return PickGem(slot, window);
    case UPGRADE_COST_ITEM_POPUP:
      // Passes null for an item that is already marked, and doesn't change the mark here.
      return window.upgradeCostItemPanel->UpdateUpgradeCostItem(slot.isSelected ? nullptr : slot.itemInfo);
    case SELL_ITEM:
      return PickToSell(slot, window);
    case TRANSCENDENCE:
      return PickToTranscend(slot, window);
    default:
      return;
  }
}

// Picks one book, and compares it with the skill's book. For sale, several can be picked.
void OnClick_SkillPage(Slot& slot, UI_PanelSkillBook& books) {
  slot.isShowTouchImage = true;
  slot.TouchItem();
  const bool sells = slot.skill_tab_type == SkillBook_InvenTab::SELL;
  if (slot.isSelected) {
    if (!sells) {
      // This slot is already marked when the picks are cleared, so its mark is set once more
      // before the book is added.
      books.ClearMultiSelectItem();
      slot.TouchItem(true);
    }
    books.AddMultiSelectItem(slot.itemInfo);
  } else {
    books.SubtractMultiSelectItem(slot.itemInfo);
  }
  if (sells) return books.UpdateSellCost();
  books.ShowSelectItem(slot.isSelected ? slot.itemInfo : nullptr);
  books.ShowCompare(slot.isSelected, slot.itemInfo);
}

void OnClick_MarketPage(const Slot& slot) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_MARKET, CommonEvent::MarketInvenListItemClick,
                                     slot.itemInfo);
}

void OnClick_StoragePage(const Slot& slot) {
  if (slot.itemInfo->isUseWarehouse) return;
  EventManager::instance().PostEvent(
      eEventMainKey::EMK_STORAGE,
      slot.isStorage ? CommonEvent::StorageStorageSlotClick : CommonEvent::StorageInventorySlotClick,
      slot.itemInfo);
}

void OnClick_JournalKw(Slot& slot, UI_JournalItemBookKW& journal) {
  // While the popup for selecting items is closed, a touch shows information. The name of the
  // slot's object then serves as its number, and atoi turns a name without leading digits into 0.
  if (!journal.popupSelectInvenItem || !journal.popupSelectInvenItem->Object().Active())
    return journal.OnItemInfoPanel(slot.itemInfo, std::atoi(slot.Object().name.c_str()));
  if (!slot.isSelected) journal.EventClearSelectRegisterItem();
  Toggle(slot);
  journal.EventSelectRegisterItemClick(slot.isSelected ? slot.itemInfo : nullptr);
}

void OnClick_JournalItemBookPage(Slot& slot) {
  if (IsKwEdition()) {
    if (UI_JournalItemBookKW::instance) OnClick_JournalKw(slot, *UI_JournalItemBookKW::instance);
    return;
  }
  const auto journal = UI_JournalItemBook::instance;
  if (!journal || (!slot.isSelected && !journal->CheckAddRegisterItem())) return;
  Toggle(slot);
  // Hand over an item that is still marked, not one whose mark was just removed.
  const SharedItems picked = Window::instance ? Window::instance->listMultiSelectedItems : SharedItems();
  // With A and B in the list, removing B hands over A; removing A as well hands over null.
  journal->EventSelectRegisterItemClick(slot.isSelected  ? slot.itemInfo
                                        : picked.empty() ? nullptr
                                                         : picked.back());
}

void OnClick_CraftingPage(Slot& slot) {
  Toggle(slot);
  if (const auto popup = slot.Object().GetAbove<UI_PopupSelectInvenItem>())
    popup->Pick(slot.itemInfo, slot.isSelected);
}

} // namespace

void UI_ItemObjectSlot::OnClick() {
  if (isDontTouch || !itemInfo) return;
  const auto window = Window::instance;
  // Doesn't return, so the inventory, the skill books and one page can all handle the same touch.
  // That is why itemInfo is checked again further down. Among the pages, the first open one in the
  // order below wins.
  if (window && window->IsInventory) OnClick_InvenPage(*this, *window);
  const auto skills = UI_SkillManagement::instance;
  if (skills && skills->IsSkillManagement && UI_PanelSkillBook::instance)
    OnClick_SkillPage(*this, *UI_PanelSkillBook::instance);
  if (!itemInfo) return; // the item was moved or sold by this touch
  if (IsOpen(Page::Market)) return OnClick_MarketPage(*this);
  if (IsOpen(Page::Storage)) return OnClick_StoragePage(*this);
  if (IsOpen(Page::Journal)) return OnClick_JournalItemBookPage(*this);
  if (IsOpen(Page::Smithy)) OnClick_CraftingPage(*this);
}

// Without isShowTouchImage the mark is removed even if isSelect is true.
void UI_ItemObjectSlot::TouchItem(bool isSelect) {
  ShowSelectMark(isShowTouchImage && isSelect);
}

void UI_ItemObjectSlot::SetMultiSelectItem() {
  TouchItem();
  const auto window = Window::instance;
  // Outside the inventory and this journal the mark changes but the window's list doesn't, so
  // callers such as the crafting page must pass the item on themselves.
  if (!window || (!window->IsInventory && !UI_JournalItemBook::instance)) return;
  isSelected ? window->AddMultiSelectItem(itemInfo) : window->SubtractMultiSelectItem(itemInfo);
}

void UI_ItemObjectSlot::OnClickItemInfo() {
  if (itemInfo) ShowDetails(*itemInfo);
}

void UI_ItemObjectSlot::OnClickEventRouletteItem() {
  if (!itemInfo) return;
  // Joins name, count and unit: a count label of 5 gives the name, a comma, then 5 and the unit. A
  // missing label leaves the count out.
  CommonMethod::CreateEventOpenTooltip(CommonMethod::GetLocalTextDirect(
      GameItem::GetItemName(itemInfo->GetProductType(), itemInfo->GetTableID()) + ", " +
          (itemCount.label ? itemCount.label->Text() : "") + Text("IDS_Inventory_Msg_Unit"),
      {}));
}
