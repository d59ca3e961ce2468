// Popups that the character window opens over its bag.
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_panel_buy_inven_bag.h"
#include "gear/bag/ui_popup_sort_info.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "gear/upgrade/ui_popup_upgrade_cost_item.h"
#include "player/items/game_item.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/item_popups.h"

using CommonClass::ItemInfo;
using CharWindow = UI_CharManagement;

namespace {

// Returns the item that the hero wears on the same part of his body.
SharedItem WornFor(const ItemInfo& item, std::int32_t set) {
  // Costumes are looked up in a set of their own, whatever set the caller passes; any other item
  // is looked up in `set`.
  return GameItem::instance->GetQuickEquipItemData(item.isCostume ? CharWindow::costume_quick_equip : set,
                                                   item.item_kind);
}

} // namespace

// If something is worn on the same part, two popups open side by side, the second one through
// OpenEquipPopup. If nothing is worn there, the item is shown alone and the state is SELECT.
void UI_CharManagement::OpenSelectPopup(SharedItem item) {
  if (!item) return;
  SelectedItem = item;
  SelectEquipItem = WornFor(*item, select_quick_equip);
  detailPopupState = SelectEquipItem ? eITEM_POPUP_TYPE::COMPARE : eITEM_POPUP_TYPE::SELECT;
  ShowTap(CHAR_MANAGEMENT_TAB::INVEN_DETAIL_POPUP, true);
  if (SelectEquipItem) OpenEquipPopup(item, eITEM_POPUP_TYPE::COMPARE);
}

// `type` decides which field takes the item. COMPARE keeps it in CompareSelectItem and leaves
// SelectedItem alone, while EQUIP selects the worn piece itself. For other types the item only
// tells which part of the body to look at.
void UI_CharManagement::OpenEquipPopup(SharedItem item, eITEM_POPUP_TYPE type) {
  if (!item) return;
  SelectEquipItem = WornFor(*item, select_quick_equip);
  if (type == eITEM_POPUP_TYPE::COMPARE) CompareSelectItem = item;
  // Runs before the check for an empty slot, so with EQUIP and nothing worn the selection becomes
  // null and no popup opens.
  if (type == eITEM_POPUP_TYPE::EQUIP) SelectedItem = SelectEquipItem;
  if (!SelectEquipItem) return;
  detailPopupState = type;
  ShowTap(CHAR_MANAGEMENT_TAB::EQUIP_DETAIL_POPUP, true);
}

// Ends a comparison as well. CloseEquipPopup on its own leaves CompareSelectItem as it is.
void UI_CharManagement::CloseSelectPopup() {
  CompareSelectItem = nullptr;
  CloseEquipPopup();
}

void UI_CharManagement::CloseEquipPopup() {
  detailPopupState = eITEM_POPUP_TYPE::NONE;
  SelectEquipItem = SelectedItem = nullptr;
  ShowTap(CHAR_MANAGEMENT_TAB::INVEN, false);
}

void UI_CharManagement::OpenWeaponEnchantTab(eITEM_POPUP_TYPE type) {
  // MARKET is tested first, so RefusedOffline isn't even called for it.
  if (type == eITEM_POPUP_TYPE::MARKET || RefusedOffline("IDS_SingleDungeon_EnchantFail")) return;
  const SharedItem weapon = GameItem::instance->GetQuickEquipItemData(select_quick_equip, ItemKind::WEAPON);
  if (!weapon) return;
  // Fills SelectEquipItem and detailPopupState for the worn weapon before the popup's own enchant
  // handler runs.
  OpenEquipPopup(weapon, type);
  equipPopup->OnClick_EnchantItem();
}

void UI_CharManagement::OpenEtcItemPopup(SharedItem item) {
  if (!etcItemPopup || !item) return;
  // Leaves any other tab before the item is selected, so that the popup opens over the bag.
  if (CurTap != CHAR_MANAGEMENT_TAB::INVEN) GotoInven();
  SelectedItem = item;
  etcItemPopup->OpenPopup(item);
  // Registers CloseEtcItemPopup as the way to close this popup. HideEtcItemPopup withdraws the
  // entry again.
  etcEntry.Open(UI_POPUP_STATE::ETC_ITEM_POPUP, {this, &CharWindow::CloseEtcItemPopup});
}

void UI_CharManagement::CloseEtcItemPopup() {
  // The selection is dropped only if the popup was open. Otherwise SelectedItem may belong to
  // another popup, and a needless call must not clear it.
  if (HideEtcItemPopup()) SelectedItem = nullptr;
}

// Returns false if the popup wasn't open.
bool UI_CharManagement::HideEtcItemPopup() {
  if (!etcItemPopup || !etcItemPopup->IsOpen()) return false;
  etcEntry.Remove();
  etcItemPopup->ClosePopup();
  return true;
}

void UI_CharManagement::OpenUpgradeCostItemPopup(SharedItem item) {
  if (!upgradeCostItemPopup || !item) return;
  SelectedItem = item;
  upgradeCostItemPopup->OpenPopup(item->item_category, item);
  // Turned on again by CloseUpgradeCostItemPopup, unless the panel was open too.
  DeactiveCharacterRotate();
  gemEntry.Open(UI_POPUP_STATE::GEM_POPUP, {this, &CharWindow::OnUpgradeCostItemPopupClosed});
}

void UI_CharManagement::OpenUpgradeCostItemPanel(ItemCategory category) {
  // Only the gem tab passes on its first picked item. The result is also null if nothing is picked
  // there.
  const SharedItem triedGem = CurTap == CHAR_MANAGEMENT_TAB::EQUIPGEM ? GetMultiSelectItem(0) : nullptr;
  upgradeCostItemPanel->OpenPopup(category, triedGem);
  // The panel shares gemEntry and its callback with the popup, so both are closed along the same
  // path.
  gemEntry.Open(UI_POPUP_STATE::GEM_POPUP, {this, &CharWindow::OnUpgradeCostItemPopupClosed});
}

// Closing through gemEntry also drops the picked items, whereas a direct call of
// CloseUpgradeCostItemPopup keeps them.
void UI_CharManagement::OnUpgradeCostItemPopupClosed() {
  ClearMultiSelectItem();
  CloseUpgradeCostItemPopup();
}

void UI_CharManagement::CloseUpgradeCostItemPopup() {
  // Must be read before HideUpgradeCostItemPopup, which closes the panel too.
  const bool isOverPage = upgradeCostItemPanel && upgradeCostItemPanel->isActivePanel;
  if (!HideUpgradeCostItemPopup()) return;
  if (isOverPage) return ShowTap(CurTap, true); // update the tab below with what the player has made
  SelectedItem = nullptr;
  ActiveCharacterRotate();
}

bool UI_CharManagement::HideUpgradeCostItemPopup() {
  if (!upgradeCostItemPopup || !upgradeCostItemPopup->isActivePanel) return false;
  gemEntry.Remove();
  upgradeCostItemPopup->ClosePopup();
  upgradeCostItemPanel->ClosePopup();
  return true;
}

// Keeps SelectedItem, because a tab for that item may open next.
void UI_CharManagement::CloseHostedPopups() {
  HideEtcItemPopup();
  HideUpgradeCostItemPopup();
  if (buyInvenPopup) buyInvenPopup->ClosePopup();
}

void UI_CharManagement::OpenBuyInvenPopup() {
  if (buyInvenPopup) buyInvenPopup->OpenPopup();
  // CloseBuyInvenPopup is the counterpart that lets the character turn again.
  DeactiveCharacterRotate();
}

void UI_CharManagement::CloseBuyInvenPopup() {
  if (buyInvenPopup) buyInvenPopup->ClosePopup();
  ActiveCharacterRotate();
}

void UI_CharManagement::ActivateSortPopup(ItemSortType type) {
  if (sortInfoPopup) sortInfoPopup->ActivePopup(type);
}

void UI_CharManagement::OpenSellCostItem(ItemCategory, SharedItem item) {
  // The character can't be turned until the popup's answer runs the lambda.
  CommonMethod::CreateEventOpenSelectUseItem(ePopupSelectItemType::SELL, std::move(item), WealthType::Gold,
                                             AnswerTo(*this, [this] { ActiveCharacterRotate(); }));
  DeactiveCharacterRotate();
}

// Closes popups only if they still show one of these items.
void UI_CharManagement::ClosePopupsAbout(std::span<const std::uint64_t> items) {
  // Compares unique ids, cast to the unsigned type of the list. A null item never matches.
  const auto isMeant = [items](const SharedItem& item) {
    return item && std::ranges::count(items, static_cast<std::uint64_t>(item->GetUniqueID())) > 0;
  };
  if (!IsInventory) return;
  // CloseEtcItemPopup does nothing for a closed popup, so an item left in itemInfo doesn't cost
  // the player his selection.
  if (isMeant(etcItemPopup->itemInfo)) CloseEtcItemPopup();
  if (ShowsItemPopup() && isMeant(SelectedItem)) CloseSelectPopup();
  // Catches an item that is selected without one of these popups. After a close above,
  // SelectedItem is already null and this does nothing.
  if (isMeant(SelectedItem)) SelectedItem = nullptr;
}

void UI_CharManagement::SuccessItemUnBelong(std::int64_t id) {
  // Both popups are told, because they can show different items at once while the player compares.
  for (const auto& popup : {equipPopup, selectPopup}) {
    if (popup) popup->RefreshBelongInfo(id);
  }
  UpdateQuickEquipData();
}
