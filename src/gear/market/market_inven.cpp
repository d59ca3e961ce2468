/*
 * Shows the items of the bag that can go on the market, in tabs with counts. OpenInven resets the
 * tabs each time, but sets up the list and its bag listener only once. Choosing a tab stores its
 * category, and UpdateInventory then redraws the tabs, the list and the counts. The list and the
 * counts both take their items from ForSale, so they follow the same rules.
 */
#include "gear/market/market_inven.h"

#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_equip_view_type_selector.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/market/market_item_popup.h"
#include "gear/market/ui_market.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "tables/system_values.h"

COMPONENT(MarketInven);

namespace {

constexpr std::int32_t hideStonesCommand = 48;
constexpr int gemTab = 3, stoneTab = 4;

SharedItems ForSale(ItemCategory category) {
  using CommonClass::ItemInfo;
  // The sorted list comes from the character window, so without it there is nothing to offer.
  if (!UI_CharManagement::instance) return {};
  SharedItems items = UI_CharManagement::instance->SortListData(category);
  // An item stays only if it has no token state, can be traded and is spare.
  std::erase_if(items, [](const SharedItem& item) {
    return item->GetNftItemState() != ItemInfo::NftItemState::NonNftItem || !item->GetTrade() ||
           !GameItem::instance->IsSpare(*item);
  });
  return items;
}

} // namespace

void MarketInven::Describe(Kind<MarketInven>& kind) {
  using Self = MarketInven;
  kind.Widget("Taps", &Self::invenTabCom);
  kind.Member("InvenTabCountLabel", &Self::InvenTabCountLabel);
  kind.Widget("Btn_Costume", &Self::equipViewTypeSelector);
  kind.Operation("CloseInven", &Self::CloseInven);
  kind.Operation("InvenTabClick", &Self::InvenTabClick);
  kind.Operation("ChangeEquipViewTypeButtonClick", &Self::ChangeEquipViewTypeButtonClick);
}

void MarketInven::OpenInven() {
  Object().SetActive(true);
  curInventabType = ItemCategory::ARMS;
  invenTabCom->InitTab("bg_tab_02_on", "bg_tab_02_off");
  equipViewTypeSelector->Initialize();
  ShowTabs();
  // Guards the listener as well: adding it at each opening would update the view several times for
  // one change.
  if (!list) {
    list = Object().GetOrAdd<UI_InvenScroll>();
    list->InitInvenScroll(*Object().Find("List"));
    // The function reads curInventabType whenever it runs, so a tab click needs no new setup.
    list->SetInvenScroll([this] { return ForSale(curInventabType); }, CHAR_MANAGEMENT_TAB::REINFORCE,
                         ItemSlotSize::Big,
                         [](const SharedItem& item, UI_ItemObjectSlot& slot) {
                           slot.SettingSlot(CHAR_MANAGEMENT_TAB::REINFORCE);
                           slot.SetSlotData(item, ItemSlotSize::Big);
                           slot.ShowSelectMark(false);
                         });
    OnChange(*this, Change::Bag, [this] {
      // A hidden view skips the change, because OpenInven updates everything anyway.
      if (Object().Shown()) UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
    });
  }
  UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::RESET);
  backEntry.Open(UI_POPUP_STATE::MARKET_INVEN, {this, &MarketInven::InvenPopupCloseEvent});
}

void MarketInven::CloseInven() {
  UI_Market::instance->itemPopup->ItemPopupClose();
  backEntry.Close();
}

void MarketInven::ShowTabs() {
  const bool costumes = equipViewTypeSelector->IsCotumeViewType();
  invenTabCom->TabUIViewSetting(costumes ? 1 : 0);
  // The two tabs are hidden only in the equipment view, and only if the command's number is 1.
  if (costumes || CommandNumber(hideStonesCommand) != 1) return;
  invenTabCom->SetShowTap(gemTab, false);
  invenTabCom->SetShowTap(stoneTab, false);
}

void MarketInven::InvenTabClick(ItemCategory type) {
  curInventabType = type;
  UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::RESET);
}

void MarketInven::ChangeEquipViewTypeButtonClick() {
  equipViewTypeSelector->Toggle();
  ShowTabs();
  // Moves to a category of the new view, so the list doesn't stay on one from the view just left.
  InvenTabClick(equipViewTypeSelector->IsCotumeViewType() ? ItemCategory::COSTUME_ARMS : ItemCategory::ARMS);
}

void MarketInven::UpdateInventory(INVEN_SCROLL_UPDATE_TYPE type) {
  // Categories count from 1 and tabs from 0, so category 4 is tab 3.
  const int tab = static_cast<int>(curInventabType) - 1;
  invenTabCom->SetInvenTab(tab);
  invenTabCom->SetActiveTabLabel(tab);
  list->UpdateScroll(type);
  // The labels must be in the order of the categories: the first shows the count of category 1,
  // the second that of category 2.
  for (std::int32_t category = 1; const Ref<Label>& label : InvenTabCountLabel)
    label->SetText(std::to_string(ForSale(ItemCategory{category++}).size()));
}
