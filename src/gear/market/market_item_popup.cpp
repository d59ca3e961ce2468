/*
 * Shows one item together with a record that says where the item comes from, and offers the
 * actions that fit that record. Open stores both and picks the panel, the position and the
 * buttons. Each button handler that needs the record reads it again with std::get_if, so a press
 * that does not fit the current record does nothing. Actions on offers and trades become requests
 * sent through AskOnce, some of them after a question to the player. Closing goes through
 * backEntry, which calls ItemPopupCloseEvent to hide the object.
 */
#include "gear/market/market_item_popup.h"

#include "engine/widgets/child_layout.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/market/market_password.h"
#include "gear/market/market_register.h"
#include "gear/market/trade_currency.h"
#include "gear/market/ui_market.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_controll_input_limitation.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(MarketItemPopup);

using enum WorldMap_CM_Protocol;

namespace {

// Serves request types that need nothing but the id of the offer. The result of AskOnce is passed
// on, because ItemPopupSoldButtonClick remembers the trade only if it is true.
template <class Request>
bool AskAbout(WorldMap_CM_Protocol id, std::uint64_t offer) {
  Request request(id);
  request.sinfo.nAuctionIdx = offer;
  return AskOnce(std::move(request), UI_Market::ReadsAnew());
}

void SendUnRegister(std::uint64_t offer) {
  AskAbout<Request_AuctionUnRegister>(CM_AUCTION_UNREGISTER, offer);
}

// An equip_job of 0 does not count as another class, so such items bring no notice.
bool IsOfOtherClass(const CommonClass::ItemInfo& item) {
  return item.equip_job != 0 && item.equip_job != UserInfo::instance().Account().LeaderCharater;
}

} // namespace

void MarketItemPopup::Describe(Kind<MarketItemPopup>& kind) {
  using Self = MarketItemPopup;
  kind.Widget("PopupBg", &Self::popupBg);
  kind.Widget("PivotLeft", &Self::pivotLeft);
  kind.Widget("PivotCenter", &Self::pivotCenter);
  kind.Widget("Body", &Self::body);
  kind.Widget("Body/Equip", &Self::invenEquipPopupCom);
  kind.Widget("Body/Etc", &Self::invenEtcPopupCom);
  kind.Widget("Body/Buttons", &Self::buttons);
  kind.Widget("Body/Buttons/Price/Amount", &Self::price);
  kind.Widget("RegisterPopup", &Self::registerPopup);
  kind.Widget("Password", &Self::password);
  kind.Operation("ItemPopupClose", &Self::ItemPopupClose);
  kind.Operation("ItemPopupRegisterButtonClick", &Self::ItemPopupRegisterButtonClick);
  kind.Operation("ItemPopupBuyButtonClick", &Self::ItemPopupBuyButtonClick);
  kind.Operation("ItemPopupPasswordButtonClick", &Self::ItemPopupPasswordButtonClick);
  kind.Operation("ItemPopupUnRegisterButtonClick", &Self::ItemPopupUnRegisterButtonClick);
  kind.Operation("ItemPopupReRegisterButtonClick", &Self::ItemPopupReRegisterButtonClick);
  kind.Operation("ItemPopupSoldButtonClick", &Self::ItemPopupSoldButtonClick);
}

void MarketItemPopup::Open(const SharedItem& item, MarketRecord newRecord) {
  // Without an item, the popup keeps whatever it showed before, including the old record.
  if (!item) return;
  itemInfo = item;
  record = std::move(newRecord);
  Object().SetActive(true);
  // Open can run again while the popup still shows another item, so the panel that does not fit is
  // closed before the other one is filled.
  if (item->equip_item) {
    invenEtcPopupCom->ClosePopup();
    invenEquipPopupCom->OpenPopupInfo(item, eITEM_POPUP_TYPE::MARKET);
  } else {
    invenEquipPopupCom->ClosePopupInfo();
    invenEtcPopupCom->OpenPopup(item);
  }
  // Items of the bag are shown beside it, so that the player can touch another one.
  const bool isInBag = record.index() == 0;
  popupBg->SetActive(!isInBag);
  body->SetLocalPosition((isInBag ? pivotLeft : pivotCenter)->LocalPosition());
  // Needs the new record, so it must come after the assignment above.
  ShowButtons();
  // The "Buy" button lies over the rows of the list, so a double tap on a row would buy the offer.
  if (std::holds_alternative<CSPACKET_AUCTION_ITEM_INFO>(record)) {
    UI_ControllInputLimitation::CatchLateTouch();
    if (IsOfOtherClass(*item)) ShowTooltipText("IDS_Item_OtherClass");
  }
  backEntry.Open(UI_POPUP_STATE::MARKET_ITEM_POPUP, {this, &MarketItemPopup::ItemPopupCloseEvent});
}

void MarketItemPopup::ItemPopupClose() {
  registerPopup->RegisterPopupClose();
  password->Close();
  backEntry.Close();
}

// The record holds one alternative at a time, so at most one of the three pointers is set, and
// none for an item of the bag. An own offer with a password and 30 seconds left gets "Password"
// and "UnRegister"; with 0 seconds left it gets "ReRegister" and "ItemFind" instead. The choice is
// made once, when the popup opens.
void MarketItemPopup::ShowButtons() {
  const auto* offer = std::get_if<CSPACKET_AUCTION_ITEM_INFO>(&record);
  const auto* own = std::get_if<CSPACKET_AUCTION_MYITEM_INFO>(&record);
  const auto* trade = std::get_if<CSPACKET_AUCTION_SOLDITEM_INFO>(&record);
  const bool isOver = own && SecondsLeft(*own) <= 0;
  const std::pair<std::string_view, bool> shown[] = {
      {"Price", offer != nullptr},
      {"Register", record.index() == 0},
      {"Buy", offer && !IsOwn(*offer)},
      {"Password", own && !isOver && own->bPassword},
      {"UnRegister", own && !isOver},
      {"ReRegister", isOver},
      {"ItemFind", isOver},
      {"Sold", trade && trade->bMySell && !trade->bSettleup},
  };
  for (const auto& [name, isShown] : shown) SetShown(buttons->Object().Find(name), isShown);
  // The test for an offer comes first, because offer is null for the other records. If the
  // currency is unknown, the price label is left as it is.
  if (const auto currency = TradeCurrency(); offer && currency) price->Show({*currency, offer->nSellPrice});
  // Comes last, when it is settled which buttons are visible.
  buttons->Reposition();
}

void MarketItemPopup::ItemPopupRegisterButtonClick() {
  registerPopup->RegisterPopupOpen(itemInfo);
}

// A balance equal to the price is enough: with a price of 100, a balance of 99 brings the message
// and 100 goes on. If TradeCurrency() gives nothing, this check is skipped and the purchase goes
// on.
void MarketItemPopup::ItemPopupBuyButtonClick() {
  const auto* offer = std::get_if<CSPACKET_AUCTION_ITEM_INFO>(&record);
  if (!offer) return;
  const auto currency = TradeCurrency();
  if (currency && UserInfo::instance().GetGoods(*currency) < offer->nSellPrice)
    return ShowTooltipText(currency == WealthType::Crystal ? "IDS_System_Msg_BuyGem"
                                                           : "SysMsg_Short_of_Redruby");
  const std::uint64_t id = offer->nAuctionIdx;
  // An offer with a password goes through the password popup, which calls the same Buy later.
  // Other offers are bought at once, with 0 in the password field.
  offer->bPassword ? password->Open(id) : MarketPassword::Buy(id, 0);
}

// The password is a number, so it appears without leading zeros. MarketPassword also turns the
// typed text into a number, so typing 0042 matches 42.
void MarketItemPopup::ItemPopupPasswordButtonClick() {
  const auto* own = std::get_if<CSPACKET_AUCTION_MYITEM_INFO>(&record);
  if (!own) return;
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Trade_Btn_Password_Check"), .text = std::to_string(own->nPassword)});
}

void MarketItemPopup::ItemPopupUnRegisterButtonClick() {
  if (const auto* own = std::get_if<CSPACKET_AUCTION_MYITEM_INFO>(&record)) UnRegisterItem(*own);
}

void MarketItemPopup::UnRegisterItem(const CSPACKET_AUCTION_MYITEM_INFO& offer) {
  // The id is copied, because the answer to the question comes later and the offer may be a
  // reference into record, which Open can replace in the meantime.
  const std::uint64_t id = offer.nAuctionIdx;
  // The time is checked again at the press, so an offer that ran out while the popup was open is
  // withdrawn without a question.
  if (SecondsLeft(offer) <= 0) return SendUnRegister(id);
  AskPlayer({.title = "IDS_Trade_Sell_Cancel_Title",
             .text = Text("IDS_Trade_Sell_Cancel_Message"),
             .yes = "IDS_Trade_Withdraw",
             .no = "IDS_System_Button_Close",
             .onYes = AnswerTo(*this, [id] { SendUnRegister(id); })});
}

void MarketItemPopup::ItemPopupReRegisterButtonClick() {
  const auto* own = std::get_if<CSPACKET_AUCTION_MYITEM_INFO>(&record);
  const auto rate = FindSystemVariable(VariableId::renewalFee);
  // Without the rate, no fee can be named in the question, so nothing is asked or sent.
  if (!own || !rate) return;
  Request_AuctionReRegister request(CM_AUCTION_REREGISTER);
  request.sinfo = {own->nAuctionIdx, own->bPassword};
  // The price is widened to 64 bits before the multiplication. A price of 500 at a rate of 2 gives
  // a fee of 1000. The fee serves the text of the question and is not part of the request.
  const std::int64_t fee = std::int64_t{own->nSellPrice} * *rate;
  AskPlayer({.text = Text("IDS_Exchange_ReRegistration", std::to_string(fee)),
             .yes = "IDS_Trade_Btn_ReSell",
             .onYes = AnswerTo(*this, [request] { AskOnce(request, UI_Market::ReadsAnew()); })});
}

void MarketItemPopup::ItemPopupSoldButtonClick() {
  const auto* trade = std::get_if<CSPACKET_AUCTION_SOLDITEM_INFO>(&record);
  // The trade is remembered only if the request was accepted, so a refused press does not replace
  // the trade that is already being collected.
  if (trade && AskAbout<Request_AuctionSettleup>(CM_AUCTION_SETTLEUP, trade->nAuctionIdx))
    currSoldItemData = *trade;
}
