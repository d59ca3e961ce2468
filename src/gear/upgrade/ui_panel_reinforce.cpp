/*
 * Raises the level of a piece by using up other items. OpenPopup stores a copy of the piece and
 * fills the list with what CanBeFed lets through. The picks live in the character window's
 * selection, which SearchItem replaces and OnClick_StartReinforce turns into a request.
 * UpdateReinforceInven then takes the improved piece, lets the gauge run from the stored copy to
 * it and rebuilds the list.
 */
#include "gear/upgrade/ui_panel_reinforce.h"

#include "core/events/notices.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/bag/ui_popup_sell_item.h"
#include "gear/books/journal_data.h"
#include "gear/items/item_growth.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/items/using_up.h"
#include "gear/upgrade/ui_popup_reinforce.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/records_of.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_PanelReinforce);

using Window = UI_CharManagement;

namespace {

// The server's answer changes the bag's own record. The copy still has the old level, from which the gauge
// rises.
SharedItem Copy(const CommonClass::ItemInfo& item) {
  return std::make_shared<CommonClass::ItemInfo>(item);
}

} // namespace

void UI_PanelReinforce::Describe(Kind<UI_PanelReinforce>& kind) {
  using Self = UI_PanelReinforce;
  kind.Widget("Group_Reinforce", &Self::reinforceGroup);
  kind.Widget("Group_Reinforce/Popup", &Self::reinforcePopup);
  kind.Widget("Group_Reinforce/Effect", &Self::reinforceEffect);
  kind.Widget("Group_Reinforce/Popup_SelectType", &Self::popupSelectType);
  kind.Widget("Group_Reinforce/List/lb_no_items", &Self::noItemsLabel);
  kind.Operation("OnClick_StartReinforce", &Self::OnClick_StartReinforce);
  kind.Operation("OnClick_GotoCombine", &Self::OnClick_GotoCombine);
  kind.Operation("OnClick_SelectSetting", &Self::OnClick_SelectSetting);
  kind.Operation("SearchItem", &Self::SearchItem);
}

void UI_PanelReinforce::OnCreate() {
  scrollItem = Object().GetOrAdd<UI_InvenScroll>();
  scrollItem->InitInvenScroll(*reinforceGroup->Find("List/Scroll View"), noItemsLabel);
}

void UI_PanelReinforce::OpenPopup(const SharedItem& item) {
  Window::instance->ClearMultiSelectItem();
  reinforceGroup->SetActive(true);
  reinforceEffect->SetActive(false);
  HideFilters();
  // Has to be set before ShowItems, because the list callbacks read the piece's category and id.
  itemInfo = Copy(*item);
  popupSelectType->InitPopup(item->item_category);
  // ClosePopup leaves the conditions in place, so those chosen for the previous piece are dropped
  // here.
  filter.Clear();
  reinforcePopup->InitPopup(item);
  ShowItems();
}

void UI_PanelReinforce::ClosePopup() {
  // Without a piece CanBeFed refuses every item and OnClick_StartReinforce returns at once.
  itemInfo = nullptr;
  HideFilters();
  reinforceGroup->SetActive(false);
}

void UI_PanelReinforce::UpdateReinforceInven(const SharedItem& item) {
  // Swaps in the new copy first, so that the list is built for the improved piece while the old
  // values remain for the gauge. The old copy is dereferenced below, so the panel must still be
  // open.
  const SharedItem before = std::exchange(itemInfo, Copy(*item));
  reinforcePopup->InitPopup(item);
  reinforcePopup->ExpAni(*before, *item);
  ShowItems();
  // Off and on again, so that an effect left active by the previous level-up starts anew.
  reinforceEffect->SetActive(false);
  reinforceEffect->SetActive(true);
  popupSelectType->UpdatePopup();
  SoundManager::Play(SoundDefine::FX::ITEM_LVUP);
}

void UI_PanelReinforce::ShowItems() {
  scrollItem->SetInvenScroll(
      [this] { return SortListData(); }, CHAR_MANAGEMENT_TAB::REINFORCE, ItemSlotSize::Big,
      [this](const SharedItem& item, UI_ItemObjectSlot& slot) { SetSlotData(item, slot); });
}

bool UI_PanelReinforce::CanBeFed(const CommonClass::ItemInfo& item) const {
  // Compares ids and not pointers, because itemInfo is a copy and never the same object as the
  // bag's record.
  return itemInfo && item.GetUniqueID() != itemInfo->GetUniqueID() && GameItem::instance->IsSpare(item) &&
         item.item_variety != ItemVariety::SELL && item.item_variety != ItemVariety::CANNOTEQUIP;
}

// Returns the usable materials in the order of the bag.
SharedItems UI_PanelReinforce::SortListData() const {
  SharedItems items = Window::instance->SortListData(itemInfo->item_category);
  std::erase_if(items, [this](const SharedItem& item) { return !CanBeFed(*item); });
  return items;
}

void UI_PanelReinforce::SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::REINFORCE);
  slot.SetSlotData(item, ItemSlotSize::Big);
  slot.ShowSelectMark(Window::instance->IsPicked(item));
  // The journal won't take the improved piece any more.
  slot.SetTag_Center(ThisHero().Of<UI_JournalItemBookData>().Takes(*item, itemInfo->GetUniqueID()),
                     Text("IDS_Slot_ForJournal"));
}

bool UI_PanelReinforce::GetSelectMaterialMaxLv() const {
  return reinforcePopup->statusInfo->IsMaxLv;
}

void UI_PanelReinforce::SetMaterialItem(const SharedItems& materials) {
  reinforcePopup->statusInfo->SetPopupMaterialItem(itemInfo, materials);
  reinforcePopup->ShowMaterials(materials);
}

void UI_PanelReinforce::OnClick_SelectSetting() {
  ShowFilters(!popupSelectType->Object().Active());
}

// Shows or hides the filters. While they are shown, the back key closes only them.
void UI_PanelReinforce::ShowFilters(bool shows) {
  popupSelectType->Object().SetActive(shows);
  // HideFilters is the entry's back action and comes through here again with false, which takes
  // the entry off.
  shows ? filterEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_PanelReinforce::HideFilters})
        : filterEntry.Remove();
}

void UI_PanelReinforce::SearchItem() {
  // The old picks must go first: PickUntilFull counts the missing experience from the piece alone
  // and would ignore what they already give.
  Window::instance->ClearMultiSelectItem();
  if (filter.IsEmpty()) ShowTooltipText("IDS_Inventory_NotSeletMsg");
  SharedItems found;
  for (int i = 0; i < scrollItem->GetItemListCount(); ++i) {
    if (const SharedItem item = scrollItem->GetItemListData(i); filter.Matches(*item)) found.push_back(item);
  }
  GameItem::SortItems(found, GameItem::CompareItem_Exp);
  PickUntilFull(found);
  if (!filter.IsEmpty()) HideFilters();
  scrollItem->UpdateScroll(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
  SetMaterialItem(Window::instance->listMultiSelectedItems);
}

void UI_PanelReinforce::PickUntilFull(const SharedItems& found) const {
  Window& window = *Window::instance;
  std::int64_t missing = ExpToLastLevel(*itemInfo);
  for (const SharedItem& item : found) {
    // Tested before adding, so the message appears only if a further match is left over when the
    // selection is full.
    if (std::ssize(window.listMultiSelectedItems) >= Window::GetMaxSelectItemCount())
      return CommonMethod::CreateEventOpenTooltip(
          Text("IDS_Inventory_Msg_SellLimit", Window::GetMaxSelectItemCount()));
    window.AddMultiSelectItem(item);
    // The material that brings the missing experience to zero or below is still kept. With 100
    // missing and materials worth 60, 50 and 40, the first leaves 40, the second leaves -10, and
    // the third is not picked.
    missing -= ExpAsMaterial(*item);
    if (missing <= 0) return ShowTooltipText("IDS_Inventory_Msg_SelectLimit");
  }
}

void UI_PanelReinforce::OnClick_StartReinforce() {
  const SharedItems& materials = Window::instance->listMultiSelectedItems;
  // Comes before the level test, which dereferences itemInfo.
  if (!itemInfo) return;
  if (materials.empty()) return ShowTooltipText("IDS_Inventory_Msg_NoSelected");
  if (ExpToLastLevel(*itemInfo) <= 0) return ShowTooltipText("IDS_Inventory_Msg_ReachLimit");
  if (!reinforcePopup->CanPay()) return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  Request_Inven_Equip_LevelUp request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_LEVELUP);
  request.itemDBIndex = static_cast<std::uint64_t>(itemInfo->GetUniqueID());
  for (const SharedItem& material : materials)
    request.resourceItems.push_back(static_cast<std::uint64_t>(material->GetUniqueID()));
  // The lambda holds its own copy of the request, so it can run after this method has returned,
  // and the ids stay those picked now even if the selection changes before then.
  AskToUseUp(materials, [request] { AskOnce(request, NoCallbacks()); });
}

void UI_PanelReinforce::OnClick_GotoCombine() {
  Window::instance->GotoCombine();
}
