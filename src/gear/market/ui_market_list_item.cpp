/*
 * Fills one row of the market's list and passes on its touches. SetlistItem stores the record,
 * clears the row and calls the Fill for the record's type: a kind of item, another offer, one of
 * the player's own or a finished trade. Each Fill turns on just the parts it needs, so the same
 * row can later take a record of another type. Touches use the stored record and go to the
 * UI_Market above the row.
 */
#include "gear/market/ui_market_list_item.h"

#include "engine/drawing/text_layout.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/market/market_item_popup.h"
#include "gear/market/trade_currency.h"
#include "gear/market/ui_market.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_MarketListItem);

namespace {

// Row of the client commands; if its value is 1, rows show the seller.
constexpr std::int32_t sellerCommand = 4;

// Returns an empty text if the item isn't equipment.
std::string MainStat(const CommonClass::ItemInfo& item) {
  if (!item.equip_item || !item.equip_item->MainAbility) return "";
  const StatV& main = *item.equip_item->MainAbility;
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(main.ID);
  if (!stat) return "";
  return fmt::format("{} : {}", Text(stat->name_kor), CommonMethod::GetOptionText(main.ID, main.Value));
}

std::string TimeLeftText(const CSPACKET_AUCTION_ITEM_INFO& offer) {
  // For example, 3,725 seconds are 1 hour and 2 minutes. Less than a minute, even 0 or below, gets
  // the text without a number.
  const std::int64_t seconds = SecondsLeft(offer), hours = seconds / 3600, minutes = seconds % 3600 / 60;
  const std::array both{std::to_string(hours), std::to_string(minutes)};
  if (hours > 0) return Text("Limit_Time_H", both);
  return minutes > 0 ? Text("Limit_Time_M", both[1]) : Text("Limit_Time_S");
}

} // namespace

void UI_MarketListItem::Describe(Kind<UI_MarketListItem>& kind) {
  using Self = UI_MarketListItem;
  kind.Widget("Item", &Self::itemPlace);
  kind.Widget("Kind", &Self::kindGroup);
  // The same object is bound twice: as a whole, to show or hide it, and as a sprite, to change its
  // picture.
  kind.Widget("Kind", &Self::itemBG);
  kind.Widget("Kind/img_ItemIcon", &Self::itemIcon);
  kind.Widget("img_ItemLock", &Self::itemLock);
  kind.Widget("txt_ItemName", &Self::itemName);
  kind.Widget("txt_ItemInfo", &Self::itemInfo);
  kind.Widget("Seller", &Self::sellerGroup);
  kind.Widget("Seller/txt_UserName", &Self::sellUser);
  kind.Widget("txt_Time", &Self::sellTime);
  kind.Widget("Cost", &Self::costGroup);
  kind.Widget("Cost/txt_Cost", &Self::sellCost);
  kind.Widget("Cost/img_BuyType", &Self::buyTypeIcon);
  kind.Widget("btn_SubButton", &Self::subButton);
  kind.Operation("ButtonClick", &Self::ButtonClick);
  kind.Operation("SubButtonClick", &Self::SubButtonClick);
}

void UI_MarketListItem::SetlistItem(const MarketRecord& newRecord) {
  // A copy, so the row doesn't depend on the window's list, which may be replaced. It is set
  // before Fill because ShowItem reads the item from it.
  record = newRecord;
  Clear();
  std::visit([this](const auto& shown) { Fill(shown); }, record);
}

// Undoes what an earlier record has turned on. The two texts are emptied because some kinds of
// record don't write them.
void UI_MarketListItem::Clear() {
  for (const auto& part : {itemPlace, kindGroup, itemLock, costGroup, sellerGroup}) part->SetActive(false);
  subButton->Object().SetActive(false);
  itemInfo->SetText("");
  sellTime->SetText("");
}

void UI_MarketListItem::Fill(const TableDataItemCategory* kind) {
  if (!kind) return;
  const std::string name = Text(kind->Name_Kor);
  kindGroup->SetActive(true);
  itemName->SetText(name);
  itemInfo->SetText(Text(kind->Item_Desc, name));
  CommonMethod::SetSprite(itemIcon, kind->Item_Sprite_Name);
  CommonMethod::SetSprite(itemBG, kind->Bg_Sprite_Name);
  ShowButton("SysMsg_View_List", "btn_regular_02");
}

void UI_MarketListItem::Fill(const CSPACKET_AUCTION_ITEM_INFO& offer) {
  ShowItem(offer.nSellPrice);
  sellTime->SetText(TimeLeftText(offer));
  // The name comes from another player, so its markup is escaped and appears as plain characters.
  sellUser->SetText(EscapeMarkup(offer.wstrNickName));
  // If the command has no value, the seller is shown.
  sellerGroup->SetActive(CommandNumber(sellerCommand).value_or(1) == 1);
  itemLock->SetActive(offer.bPassword);
  // The player can't buy from himself, so his own offer has no button here.
  if (!IsOwn(offer)) ShowButton("IDS_Trade_Btn_Buy", "btn_regular_02");
}

void UI_MarketListItem::Fill(const CSPACKET_AUCTION_MYITEM_INFO& offer) {
  // An offer that has run out stays in the list until it is withdrawn. Only its texts and the
  // button's look differ, since SubButtonClick handles both cases alike.
  const bool isOver = SecondsLeft(offer) <= 0;
  ShowItem(offer.nSellPrice);
  sellTime->SetText(isOver ? Text("IDS_Trade_Sell_Failure") : TimeLeftText(offer));
  itemLock->SetActive(offer.bPassword);
  ShowButton(isOver ? "IDS_Trade_Btn_Withdraw" : "IDS_Trade_Btn_Sell_Cancel",
             isOver ? "btn_regular_02_2" : "btn_regular_02");
}

void UI_MarketListItem::Fill(const CSPACKET_AUCTION_SOLDITEM_INFO& trade) {
  ShowItem(trade.nSellPrice);
  // Three cases: the player was the buyer, his sale has been settled, or his sale still waits for
  // that. Only the last one gets a button.
  sellTime->SetText(Text(!trade.bMySell    ? "SysMsg_Sell_Complete"
                         : trade.bSettleup ? "IDS_Trade_Total_Sell_Charge_Value"
                                           : "IDS_Trade_Sell_Success"));
  if (trade.bMySell && !trade.bSettleup) ShowButton("IDS_Trade_Btn_Total", "btn_regular_02_2");
}

void UI_MarketListItem::ShowItem(std::uint32_t price) {
  // Read from `record` and not from a parameter, so this works only after SetlistItem has stored
  // it. The item may be null; then the name is empty and the info stays cleared.
  const SharedItem item = ListedItem(record);
  itemPlace->SetActive(true);
  costGroup->SetActive(true);
  // Made once for each row and reused for later records.
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(*itemPlace, ItemSlotSize::Small);
  slot->ShowViewOnly(item, ItemSlotSize::Small);
  slot->SetTrade(false);
  itemName->SetText(item ? GameItem::GetItemName(item->GetProductType(), item->GetTableID()) : "");
  if (item) itemInfo->SetText(MainStat(*item));
  sellCost->SetText(CommonMethod::GetCommaText(price));
  if (const auto icon = TradeCurrencyIcon()) CommonMethod::SetSprite(buyTypeIcon, *icon);
}

void UI_MarketListItem::ShowButton(std::string_view text, std::string_view sprite) {
  subButton->Object().SetActive(true);
  subButton->SetText(Text(text));
  subButton->SetSprite(Button::State::Normal, sprite);
}

void UI_MarketListItem::ButtonClick() {
  const auto window = Object().GetAbove<UI_Market>();
  // Visits a copy, because the click may change the list and refill this row while the record is
  // still in use.
  std::visit([&window](const auto& touched) { window->ItemClick(touched); }, MarketRecord(record));
}

// The button withdraws one of the player's own offers, whether it is over or not. For other
// records it does the same as a touch on the row.
void UI_MarketListItem::SubButtonClick() {
  const auto* offer = std::get_if<CSPACKET_AUCTION_MYITEM_INFO>(&record);
  if (!offer) return ButtonClick();
  Object().GetAbove<UI_Market>()->itemPopup->UnRegisterItem(CSPACKET_AUCTION_MYITEM_INFO(*offer));
}
