#include "gear/upgrade/ui_panel_reinforce.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/bag/ui_popup_sell_item.h"
#include "gear/items/item_growth.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/items/using_up.h"
#include "gear/upgrade/ui_popup_reinforce.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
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
  kind.Widget("Group_Reinforce", &Self::group_reinforce);
  kind.Widget("Group_Reinforce/Popup", &Self::popup_reinforce);
  kind.Widget("Group_Reinforce/Effect", &Self::ReinforceEff);
  kind.Widget("Group_Reinforce/Popup_SelectType", &Self::PopupSelectType);
  kind.Widget("Group_Reinforce/List/lb_no_items", &Self::lb_no_items);
  kind.Operation("OnClick_StartReinforce", &Self::OnClick_StartReinforce);
  kind.Operation("OnClick_GotoCombine", &Self::OnClick_GotoCombine);
  kind.Operation("OnClick_SelectSetting", &Self::OnClick_SelectSetting);
  kind.Operation("SearchItem", &Self::SearchItem);
}

void UI_PanelReinforce::OnCreate() {
  scroll_item = Object().GetOrAdd<UI_InvenScroll>();
  scroll_item->InitInvenScroll(*group_reinforce->Find("List/Scroll View"));
}

void UI_PanelReinforce::OpenPopup(const SharedItem& item) {
  Window::instance->ClearMultiSelectItem();
  group_reinforce->SetActive(true);
  ReinforceEff->SetActive(false);
  HideFilters();
  ItemInfo = Copy(*item);
  PopupSelectType->InitPopup(item->item_category);
  filter.Clear();
  popup_reinforce->InitPopup(item);
  ShowItems();
}

void UI_PanelReinforce::ClosePopup() {
  ItemInfo = nullptr;
  HideFilters();
  group_reinforce->SetActive(false);
}

void UI_PanelReinforce::UpdateReinforceInven(const SharedItem& item) {
  const SharedItem before = std::exchange(ItemInfo, Copy(*item));
  popup_reinforce->InitPopup(item);
  popup_reinforce->ExpAni(*before, *item);
  ShowItems();
  ReinforceEff->SetActive(false);
  ReinforceEff->SetActive(true);
  PopupSelectType->UpdatePopup();
  SoundManager::Play(SoundDefine::FX::ITEM_LVUP);
}

void UI_PanelReinforce::ShowItems() {
  scroll_item->SetInvenScroll(
      SortListData(), CHAR_MANAGEMENT_TAB::REINFORCE, ItemSlotSize::Big,
      [this](const SharedItem& item, UI_ItemObjectSlot& slot) { SetSlotData(item, slot); });
  lb_no_items->SetActive(scroll_item->GetItemListCount() == 0);
}

bool UI_PanelReinforce::CanBeFed(const CommonClass::ItemInfo& item) const {
  return ItemInfo && item.GetUniqueID() != ItemInfo->GetUniqueID() && GameItem::instance->IsSpare(item) &&
         item.item_variety != ItemVariety::SELL && item.item_variety != ItemVariety::CANNOTEQUIP;
}

// Returns the usable materials in the order of the bag.
SharedItems UI_PanelReinforce::SortListData() const {
  SharedItems items = Window::instance->SortListData(ItemInfo->item_category);
  std::erase_if(items, [this](const SharedItem& item) { return !CanBeFed(*item); });
  return items;
}

void UI_PanelReinforce::SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::REINFORCE);
  slot.SetSlotData(item, ItemSlotSize::Big);
  slot.ShowSelectMark(std::ranges::count(Window::instance->listMultiSelectedItems, item) > 0);
}

bool UI_PanelReinforce::GetSelectMaterialMaxLv() const {
  return popup_reinforce->statusInfo->IsMaxLv;
}

void UI_PanelReinforce::SetMaterialItem(const SharedItems& materials) {
  popup_reinforce->statusInfo->SetPopupMaterialItem(ItemInfo, materials);
  popup_reinforce->ShowMaterials(materials);
}

void UI_PanelReinforce::OnClick_SelectSetting() {
  ShowFilters(!PopupSelectType->Object().Active());
}

// Shows or hides the filters. While they are shown, the back key closes only them.
void UI_PanelReinforce::ShowFilters(bool shows) {
  PopupSelectType->Object().SetActive(shows);
  shows ? filterEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_PanelReinforce::HideFilters})
        : filterEntry.Remove();
}

void UI_PanelReinforce::SearchItem() {
  Window::instance->ClearMultiSelectItem();
  if (filter.IsEmpty()) ShowTooltipText("IDS_Inventory_NotSeletMsg");
  SharedItems found;
  for (int i = 0; i < scroll_item->GetItemListCount(); ++i) {
    if (const SharedItem item = scroll_item->GetItemListData(i); filter.Matches(*item)) found.push_back(item);
  }
  GameItem::SortItems(found, GameItem::CompareItem_Exp);
  PickUntilFull(found);
  if (!filter.IsEmpty()) HideFilters();
  scroll_item->UpdateScroll(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
  SetMaterialItem(Window::instance->listMultiSelectedItems);
}

void UI_PanelReinforce::PickUntilFull(const SharedItems& found) const {
  Window& window = *Window::instance;
  std::int64_t missing = ExpToLastLevel(*ItemInfo);
  for (const SharedItem& item : found) {
    if (std::ssize(window.listMultiSelectedItems) >= Window::GetMaxSelectItemCount())
      return ShowTooltipText("IDS_Inventory_Msg_SellLimit");
    window.AddMultiSelectItem(item);
    missing -= ExpAsMaterial(*item);
    if (missing <= 0) return ShowTooltipText("IDS_Inventory_Msg_SelectLimit");
  }
}

void UI_PanelReinforce::OnClick_StartReinforce() {
  const SharedItems& materials = Window::instance->listMultiSelectedItems;
  if (!ItemInfo) return;
  if (materials.empty()) return ShowTooltipText("IDS_Inventory_Msg_NoSelected");
  if (ExpToLastLevel(*ItemInfo) <= 0) return ShowTooltipText("IDS_Inventory_Msg_ReachLimit");
  if (!popup_reinforce->CanPay()) return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  Request_Inven_Equip_LevelUp request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_LEVELUP);
  request.itemDBIndex = static_cast<std::uint64_t>(ItemInfo->GetUniqueID());
  for (const SharedItem& material : materials)
    request.resourceItems.push_back(static_cast<std::uint64_t>(material->GetUniqueID()));
  AskToUseUp(materials, [request] { AskOnce(request, NoCallbacks()); });
}

void UI_PanelReinforce::OnClick_GotoCombine() {
  Window::instance->GotoCombine();
}
