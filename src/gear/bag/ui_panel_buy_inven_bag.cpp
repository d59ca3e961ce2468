/*
 * Sells further slots for the bag or the storage through one popup. SetInventory or SetStorage
 * makes the choice, which then steers the number owned, the limit, the price rows and the request.
 * A change of the slider prices the chosen number again, and the buy button leads through checks
 * and a question to Buy. Make the choice before OpenPopup, which does not alter it; without one,
 * the popup buys for the bag.
 */
#include "gear/bag/ui_panel_buy_inven_bag.h"

#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/storage/ui_storage.h"
#include "net/ask_once.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/stored_items.h"
#include "protocol/items/account_storage.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/price.h"
#include "ui/widgets/top_bar.h"

COMPONENT(UI_PanelBuyInvenBag);

using enum WorldMap_CM_Protocol;

namespace {

constexpr std::int32_t bagPrices = 51000001, storagePrices = 51000002;
constexpr std::string_view widenBag = "IDS_Inventory_Expand", widenStorage = "IDS_Warehouse_Slot";

} // namespace

void UI_PanelBuyInvenBag::Describe(Kind<UI_PanelBuyInvenBag>& kind) {
  using Self = UI_PanelBuyInvenBag;
  kind.Widget("Group_BuyInvenBag", &Self::popupGroup);
  kind.Widget("Group_BuyInvenBag/Frame/LabelTitle", &Self::titleLabel);
  kind.Widget("Group_BuyInvenBag/Frame/InfoGroup_Upgrade/lb_BuyDesc", &Self::infoLabel);
  kind.Widget("Group_BuyInvenBag/Frame/InfoGroup_Upgrade/Slider", &Self::slider);
  kind.Widget("Group_BuyInvenBag/Frame/BuyButton/lb_cost_value", &Self::cost);
  kind.Operation("OnClick_BuyInvenBag", &Self::OnClick_BuyInvenBag);
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
}

void UI_PanelBuyInvenBag::OnCreate() {
  slider->change.Add(*this, [this](std::int64_t) { ShowCost(); });
}

void UI_PanelBuyInvenBag::SetInventory() {
  isStorage = false;
  titleLabel->SetText(Text(widenBag));
  infoLabel->SetText(Text("IDS_Inventory_ExpandDesc"));
}

void UI_PanelBuyInvenBag::SetStorage() {
  isStorage = true;
  titleLabel->SetText(Text(widenStorage));
  infoLabel->SetText(Text("IDS_Warehouse_Slot_Desc"));
}

int UI_PanelBuyInvenBag::OwnedPlaces() const {
  return isStorage ? StoredItems::instance->MaxStorageSize : GameItem::instance->GetMaxInvenSize();
}

// The limit comes from the table row of the account's leading character. With a limit of 200 and
// 150 slots owned, 50 can still be bought. Without a row the result is 0, and the buy button then
// refuses.
int UI_PanelBuyInvenBag::GetPossibleBuyAmount() const {
  const auto* hero =
      TableManager::instance->tableBaseCharacter.GetData(UserInfo::instance().Account().LeaderCharater);
  return hero ? (isStorage ? hero->warehouse_limit : hero->inven_limit) - OwnedPlaces() : 0;
}

void UI_PanelBuyInvenBag::OpenPopup() {
  ShowCost();
  slider->SetCount(1);
  popupGroup->SetActive(true);
  backEntry.Open(UI_POPUP_STATE::INVENTORY_BUY, {this, &UI_PanelBuyInvenBag::ClosePopup});
}

// Removes the back entry itself, so that none stays behind when this is called directly.
void UI_PanelBuyInvenBag::ClosePopup() {
  backEntry.Remove();
  popupGroup->SetActive(false);
  const auto window = UI_CharManagement::instance;
  // The popup covered the figure, which can now be turned again.
  if (window && window->IsInventory) window->ActiveCharacterRotate();
}

// Adds up the price of each slot. Rows are sorted by the number of slots up to which their price holds.
// Further slots have the last row's price.
std::int64_t UI_PanelBuyInvenBag::GetCostValue(int count) const {
  const auto rows =
      TableManager::instance->tableDataWealthCost.GetGroupData(isStorage ? storagePrices : bagPrices);
  const int owned = OwnedPlaces();
  std::int64_t sum = 0;
  // Each slot is priced by its own position, so one purchase can span several rows. With 50 slots
  // owned, a count of 3 and rows up to 52 and 60, places 51 and 52 cost the first row's price and
  // place 53 the second's. Without rows the sum is 0.
  for (int place = owned + 1; place <= owned + count && !rows.empty(); ++place) {
    const auto reaches = [place](const TableDataWealthCost* row) { return row->cost_count >= place; };
    const auto row = std::ranges::find_if(rows, reaches);
    sum += (row == rows.end() ? rows.back() : *row)->cost_value;
  }
  return sum;
}

void UI_PanelBuyInvenBag::ShowCost() {
  slider->SetRange(1, GetPossibleBuyAmount());
  const auto rows =
      TableManager::instance->tableDataWealthCost.GetGroupData(isStorage ? storagePrices : bagPrices);
  // The first row's currency stands for the whole sum, so the rows of a group must share one.
  // Without rows, the price keeps what it last showed.
  if (!rows.empty()) cost->Show({rows.front()->wealth_type, GetCostValue(static_cast<int>(slider->Count()))});
}

void UI_PanelBuyInvenBag::OnClick_BuyInvenBag() {
  if (GetPossibleBuyAmount() < 1) return ShowTooltipText("IDS_Inventory_ExpandFull");
  if (!cost->CanPay()) {
    if (!WorldMap_PacketManager::instance) return ShowTooltipText("IDS_SingleDungeon_ShopFail");
    return OfferPlayer(Text("IDS_System_Msg_NotEnoughWelth"),
                       AnswerTo(*this, [id = cost->Asked().id] { OpenShopFor(id); }));
  }
  // The count is copied when the question opens, so Buy gets the number that the player was asked
  // about.
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text(isStorage ? widenStorage : widenBag),
       .text = Text("IDS_PurchaseConfirm"),
       .onYes = AnswerTo(*this, [this, count = static_cast<int>(slider->Count())] { Buy(count); })});
}

// Closes the popup right after sending, without waiting for the answer. The quantity travels as 16
// bits, so the count must not exceed 65535.
void UI_PanelBuyInvenBag::Buy(int count) {
  if (isStorage) {
    Request_Awarehouse_Slot_Buy request(CM_AWAREHOUSE_SLOT_BUY);
    request.nSlotQty = static_cast<std::uint16_t>(count);
    AskOnce(request, {.answered = Nothing, .otherwise = UI_Storage::ReadAnew});
  } else {
    Request_Inven_Equip_BuySlot request(CM_INVEN_EQUIP_BUYSLOT);
    request.buySlot_qty = static_cast<std::uint16_t>(count);
    AskOnce(request, NoCallbacks());
  }
  OnClick_Close();
}
