/*
 * Lists the bag's spare items and sells or takes apart those the player picks. The character
 * window holds the picked items, its current tab and the remembered category; this panel reads
 * them afresh instead of keeping copies. InitSellItem resets the picks and the search and then
 * redraws tabs, list and totals, while later picks refresh the totals only. Selling and taking
 * apart share this path and differ in the filter, the counts and the button shown. The window must
 * exist and have its current tab set before OpenPopup.
 */
#include "gear/bag/ui_panel_sell_item.h"

#include "core/events/notices.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/item_sale.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/bag/ui_popup_sell_item.h"
#include "gear/books/journal_data.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/using_up.h"
#include "net/ask_once.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelSellItem);

using CommonClass::ItemInfo;
using CharWindow = UI_CharManagement;
using enum WorldMap_CM_Protocol;

namespace {

CharWindow& BagWindow() {
  return *CharWindow::instance;
}

// Read from the window on each call, so the mode follows its current tab. Changing that tab while
// the panel is open changes the filter and the counts, but the buttons are switched only in
// InitSellItem.
bool TakesApart() {
  return BagWindow().CurTap == CHAR_MANAGEMENT_TAB::ALL_DISASSEMBLE;
}

// Makes a copy of the ids in the order of picking list, so that a request does not depend on later
// picks. Every entry of the list must hold an item, since it is dereferenced.
std::vector<std::uint64_t> PickedIds() {
  std::vector<std::uint64_t> ids;
  for (const SharedItem& item : BagWindow().listMultiSelectedItems)
    ids.push_back(static_cast<std::uint64_t>(item->GetUniqueID()));
  return ids;
}

} // namespace

void UI_PanelSellItem::Describe(Kind<UI_PanelSellItem>& kind) {
  using Self = UI_PanelSellItem;
  kind.Widget("Group_SellItem", &Self::sellItemGroup);
  kind.Widget("Group_SellItem/Popup_SelectType", &Self::popupSellItem);
  kind.Widget("Group_SellItem/Popup_SelectType/Frame/LB_SelectCount", &Self::selectCountLabel);
  kind.Widget("Group_SellItem/Popup_SelectType/Frame/Btn_Search", &Self::searchButton);
  kind.Widget("Group_SellItem/Taps", &Self::invenTap);
  kind.Widget("Group_SellItem/CostumeTaps", &Self::costumeTab);
  kind.Member("listTabCount", &Self::listTabCount);
  kind.Member("listCostumeTabCount", &Self::listCostumeTabCount);
  kind.Widget("Group_SellItem/List_SellItems/EmptyLabel", &Self::noItemsLabel);
  kind.Widget("Group_SellItem/Btn_ChangeSlotSize", &Self::changeSlotSizeButton);
  kind.Widget("Group_SellItem/Btn_Sell", &Self::sellButton);
  kind.Widget("Group_SellItem/Btn_Sell/LabelCost", &Self::sellCostLabel);
  kind.Widget("Group_SellItem/Btn_Disassemble", &Self::disassembleButton);
  kind.Widget("Group_SellItem/Btn_Disassemble/Label", &Self::disassembleLabel);
  kind.Operation("OnTouch_Tab", &Self::OnTouch_Tab);
  kind.Operation("OnClick_ChangeSlotSize", &Self::OnClick_ChangeSlotSize);
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
  kind.Operation("OnClick_SellItem", &Self::OnClick_SellItem);
  kind.Operation("OnClick_Disassemble", &Self::OnClick_Disassemble);
  kind.Operation("SearchItem", &Self::SearchItem);
}

void UI_PanelSellItem::OnCreate() {
  scrollItem = Object().GetOrAdd<UI_InvenScroll>();
  // The scroll has to be set up before the search button's condition below, which asks it for its
  // number of items.
  scrollItem->InitInvenScroll(*sellItemGroup->Find("List_SellItems/Scroll View"), noItemsLabel);
  OnChange(*this, Change::Bag, [this] {
    // A hidden panel skips the work, because OpenPopup counts everything anew.
    if (!isActivePanel) return;
    SetTabGroup();
    popupSellItem->UpdatePopup();
  });
  for (const auto& strip : {invenTap, costumeTab}) strip->InitTab("bg_tab_01_on", "bg_tab_01_off");
  // The function returns the reason for refusing, and an empty string means that the button may
  // act. Both buttons share it, since selling and taking apart need at least one picked item.
  const auto whyNotGive = [] {
    return BagWindow().listMultiSelectedItems.empty() ? Text("IDS_Inventory_Msg_SellNoSelected")
                                                      : std::string();
  };
  sellButton->AllowUnless(whyNotGive);
  disassembleButton->AllowUnless(whyNotGive);
  searchButton->AllowUnless(
      [this] { return scrollItem->GetItemListCount() > 0 ? std::string() : Text("IDS_Inven_Not_Item"); });
}

void UI_PanelSellItem::OpenPopup(ItemCategory tab, ItemSlotSize size) {
  isActivePanel = true;
  sellItemGroup->SetActive(true);
  InitSellItem(tab, size);
}

void UI_PanelSellItem::ClosePopup() {
  isActivePanel = false;
  sellItemGroup->SetActive(false);
}

void UI_PanelSellItem::InitSellItem(ItemCategory tab, ItemSlotSize size) {
  // A remembered category wins over the argument. If the window remembers COSTUME_ARMS, opening
  // with ARMS still shows COSTUME_ARMS; only NONE lets the argument through, and it is then
  // remembered.
  if (BagWindow().category_selltab == ItemCategory::NONE) BagWindow().category_selltab = tab;
  curInvenTab = BagWindow().category_selltab;
  curSlotSize = size;
  filter.Clear();
  // The picks are cleared before the list and the totals are drawn, so no slot shows an old mark
  // and the count starts at 0.
  BagWindow().ClearMultiSelectItem();
  SetTabGroup();
  ShowItems();
  popupSellItem->InitPopup(curInvenTab);
  sellButton->Object().SetActive(!TakesApart());
  disassembleButton->Object().SetActive(TakesApart());
  ShowSelection();
}

// Returns the items that can be sold or taken apart, in the order of the bag.
SharedItems UI_PanelSellItem::SortListData() const {
  SharedItems items = BagWindow().SortListData(curInvenTab);
  // Meeting one condition is enough to drop an item. Whether it can be taken apart matters only in
  // that mode; the other three conditions hold for selling as well. SearchItem picks from the list
  // built here, so these rules bind it too.
  std::erase_if(items, [](const SharedItem& item) {
    return !GameItem::instance->IsSpare(*item) || (TakesApart() && !CanBeTakenApart(*item)) ||
           item->GetNftItemState() != ItemInfo::NftItemState::NonNftItem ||
           item->item_variety == ItemVariety::CANNOTEQUIP;
  });
  return items;
}

// When selling, this is the bag's own count for the category. When taking apart, the category is
// walked and only spare items that can be taken apart are counted.
int UI_PanelSellItem::CountItems(ItemCategory category) const {
  if (!TakesApart()) return GameItem::instance->GetCategoryItemCount(category);
  const auto counts = [](const SharedItem& item) {
    return GameItem::instance->IsSpare(*item) && CanBeTakenApart(*item);
  };
  return static_cast<int>(std::ranges::count_if(GameItem::instance->GetFindItem_Category(category), counts));
}

void UI_PanelSellItem::SetTabGroup() {
  using enum ItemCategory;
  // Relies on the order of the enum: the costume categories start at COSTUME_ARMS and come after
  // the others. A new category in the wrong place would land on the wrong strip.
  const bool isCostume = curInvenTab >= COSTUME_ARMS;
  const auto& strip = isCostume ? costumeTab : invenTap;
  const auto first = static_cast<std::int32_t>(isCostume ? COSTUME_ARMS : ARMS);
  SetShown(invenTap, !isCostume);
  SetShown(costumeTab, isCostume);
  // Tabs are numbered from the first category of their strip, so COSTUME_ARMS is tab 0 and the
  // category after it is tab 1.
  const int tab = static_cast<std::int32_t>(curInvenTab) - first;
  strip->SetInvenTab(tab);
  strip->SetActiveTabLabel(tab);
  costumeTab->SetShowTap(static_cast<int>(COSTUME_PAYMENT) - static_cast<int>(COSTUME_ARMS),
                         GameItem::UsePaymentCostume());
  // The category advances by one with each label, so the labels must be listed in the order of the
  // enum.
  for (std::int32_t category = first;
       const Ref<Label>& count : isCostume ? listCostumeTabCount : listTabCount)
    count->SetText(std::to_string(CountItems(ItemCategory{category++})));
}

void UI_PanelSellItem::ShowItems() {
  changeSlotSizeButton->SetSprite(Button::State::Normal,
                                  curSlotSize == ItemSlotSize::Big ? "btn_list_01" : "btn_list_02");
  // The scroll receives functions instead of a finished list. They read the category and the slot
  // size from this panel when they run, so the panel must have set both before.
  scrollItem->SetInvenScroll(
      [this] { return SortListData(); }, BagWindow().CurTap, curSlotSize,
      [this](const SharedItem& item, UI_ItemObjectSlot& slot) { SetSlotData(item, slot); });
}

// Fills a slot of either tab. SELL_ITEM also works for ALL_DISASSEMBLE, because touching a slot picks the
// item in both tabs.
void UI_PanelSellItem::SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::SELL_ITEM);
  slot.SetSlotData(item, curSlotSize);
  slot.ShowSelectMark(BagWindow().IsPicked(item));
  const std::int32_t wornFrom = WornFrom(item->GetTableID());
  const bool isForJournal = ThisHero().Of<UI_JournalItemBookData>().Takes(*item);
  // The level has priority: an item worn from level 30 shows "Lv. 30+" even if the journal takes
  // it too. The journal text appears only when there is no such level, and the tag is hidden when
  // neither applies.
  slot.SetTag_Center(wornFrom > 0 || isForJournal,
                     wornFrom > 0 ? fmt::format("Lv. {}+", wornFrom) : Text("IDS_Slot_ForJournal"));
}

// Ignores the list passed in and reads the window's picks, so these must be up to date before the
// call.
void UI_PanelSellItem::ChangeSelectSellItem(const SharedItems&) {
  popupSellItem->UpdatePopup();
  ShowSelection();
}

void UI_PanelSellItem::ShowSelection() {
  selectCountLabel->SetText(Text("IDS_Inventory_SelectCount", BagWindow().listMultiSelectedItems.size(),
                                 CharWindow::GetMaxSelectItemCount()));
  sellCostLabel->SetText(CommonMethod::GetCommaText(CalculateSellCost()));
  // Adds up the least and the most that the picked items can yield. Two items with 1 to 3 and 2 to
  // 5 give 3 to 8. An item without an equipment row adds nothing, and a top sum of 0, as with no
  // picks, gives the general text.
  int least = 0, most = 0;
  for (const SharedItem& item : BagWindow().listMultiSelectedItems) {
    const auto* row = EquipmentRow(item->GetTableID());
    least += row ? row->disassemble_count_min : 0;
    most += row ? row->disassemble_count_max : 0;
  }
  disassembleLabel->SetText(most == 0 ? Text("IDS_Decomposition_All")
                                      : Text("IDS_Disassemble_Sum", least, most));
}

std::int64_t UI_PanelSellItem::CalculateSellCost() const {
  std::int64_t sum = 0;
  for (const SharedItem& item : BagWindow().listMultiSelectedItems) sum += SalePrice(*item);
  return sum;
}

void UI_PanelSellItem::SearchItem() {
  // A search replaces the earlier picks instead of adding to them.
  BagWindow().ClearMultiSelectItem();
  SharedItems found;
  for (int i = 0; i < scrollItem->GetItemListCount(); ++i) {
    if (const SharedItem item = scrollItem->GetItemListData(i); filter.Matches(*item)) found.push_back(item);
  }
  if (filter.IsEmpty()) ShowTooltipText("IDS_Inventory_NotSeletMsg");
  // Sorting has to come before the cut, because the cut keeps the front of the list. With a limit
  // of 30 and 45 matches, the first 30 in selling order stay.
  GameItem::SortItems(found, GameItem::CompareItem_Sell);
  const auto most = static_cast<std::size_t>(CharWindow::GetMaxSelectItemCount());
  if (found.size() > most) {
    CommonMethod::CreateEventOpenTooltip(Text("IDS_Inventory_Msg_SellLimit", most));
    found.resize(most);
  }
  for (const SharedItem& item : found) BagWindow().AddMultiSelectItem(item);
  // The marks are drawn when a slot is filled, so the list is refreshed after the picks have been
  // added.
  scrollItem->UpdateScroll(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
  ShowSelection();
}

void UI_PanelSellItem::OnTouch_Tab(ItemCategory tab) {
  // Forgets the remembered category, which would otherwise win over the touched tab in
  // InitSellItem.
  BagWindow().category_selltab = ItemCategory::NONE;
  InitSellItem(tab, curSlotSize);
}

void UI_PanelSellItem::OnClick_ChangeSlotSize() {
  curSlotSize = curSlotSize == ItemSlotSize::Big ? ItemSlotSize::Small : ItemSlotSize::Big;
  // The window gets the size as well, so that it does not keep the old one. Only the list is
  // redrawn, which leaves the picks and the search as they are.
  BagWindow().item_slot_size = curSlotSize;
  ShowItems();
}

void UI_PanelSellItem::OnClick_Close() {
  // Goes through the window's back handling instead of calling ClosePopup directly.
  BagWindow().BackButtonClick();
}

void UI_PanelSellItem::OnClick_SellItem() {
  // Ids, price and names are all taken before the question opens. The answer sends the copied ids,
  // so what is sold matches the price that was shown, even if the picks change meanwhile.
  const std::vector<std::uint64_t> ids = PickedIds();
  if (ids.empty()) return ShowTooltipText("IDS_Inventory_Msg_SellNoSelected");
  const std::int64_t price = CalculateSellCost();
  if (!MayEarn(WealthType::Gold, price)) return;
  const std::string names = NamesOfPrecious(BagWindow().listMultiSelectedItems);
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = Text("IDS_Inventory_Button_Sell"),
       .text = Text("IDS_Inventory_Msg_SellExecute") + (names.empty() ? "" : "/n" + names),
       .yes = Text("IDS_System_Msg_SellPopup"),
       .onYes = AnswerTo(*this,
                         [ids] {
                           Request_Inven_Equip_SellItem request(CM_INVEN_EQUIP_SELLITEM);
                           request.item_list = ids;
                           AskOnce(request, NoCallbacks());
                         }),
       .cost = static_cast<std::int32_t>(price),
       .costId = static_cast<std::int32_t>(WealthType::Gold)});
}

void UI_PanelSellItem::OnClick_Disassemble() {
  Request_Inven_Equip_Disassemble request(CM_INVEN_EQUIP_DISASSEMBLE);
  request.listEquips = PickedIds();
  if (request.listEquips.empty()) return ShowTooltipText("IDS_Inventory_Msg_SellNoSelected");
  // The request is complete before the question and is copied into the callback, so it names the
  // items picked at the click.
  AskToUseUp(BagWindow().listMultiSelectedItems, [request] { AskOnce(request, NoCallbacks()); });
}
