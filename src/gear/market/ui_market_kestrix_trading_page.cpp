/*
 * Shows the rates between red rubies and Ferl, what the player owns and how much of the limit is
 * left. The rates and the balance of Ferl come in separate answers and in either order, so each is
 * stored and the labels are drawn from the stored values. In the edition KW, a number pad converts
 * typed amounts; in others, a popup lets the player choose an amount in whole Ferl, with MostFerl
 * as the limit. No exchange is sent from here: the last button asks a question, and yes closes the
 * popup. A routine requests new data at each daily reset.
 */
#include "gear/market/ui_market_kestrix_trading_page.h"

#include "core/helpers/common_data.h"
#include "core/helpers/ui_server_time.h"
#include "core/settings/edition.h"
#include "engine/base/color.h"
#include "engine/base/date.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/market/trade_currency.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/number_pad.h"

COMPONENT(UI_MarketKestrixTradingPage);

using enum UI_MarketKestrixTradingPage::PopupType;

namespace {

constexpr std::string_view ferlName = "Ferl";
constexpr float upperLine = 104, lowerLine = 46; // heights in the popup

std::int64_t RedRubies() {
  return UserInfo::instance().GetCash();
}

// Counts as none while there is no GameItem instance, which makes MostFerl return 0 for the way
// into Ferl.
int Tickets() {
  return GameItem::instance
             ? GameItem::instance->GetItemAmount_UniqueID(SystemVariable(VariableId::exchangeTicket))
             : 0;
}

// Converts red rubies to Ferl, rounded to four decimals.
double FerlFor(std::int64_t redRubies, double ratio) {
  // The ratio is red rubies for one Ferl, hence the division: 250 at a ratio of 1000 give 0.25. An
  // unknown ratio gives 0 instead of a division by zero.
  const double ferl = ratio > 0 ? static_cast<double>(redRubies) / ratio : 0;
  // The test comes before the rounding, which would otherwise turn 0.00007 into 0.0001 and promise
  // more than the amount is worth.
  return ferl < 0.0001 ? 0 : std::nearbyint(ferl * 10'000) / 10'000;
}

} // namespace

void UI_MarketKestrixTradingPage::Way::Describe(RecordMembers<Way>& members) {
  members.Member("title", &Way::title);
  members.Member("redRuby", &Way::redRuby);
  members.Member("ferl", &Way::ferl);
  members.Member("input", &Way::input);
}

void UI_MarketKestrixTradingPage::Describe(Kind<UI_MarketKestrixTradingPage>& kind) {
  using Self = UI_MarketKestrixTradingPage;
  kind.Widget("Top/RedRubyAmountLabel", &Self::redRubyAmountLabel);
  kind.Member("way", &Self::ways);
  kind.Widget("Right/Ferl", &Self::rightFerl);
  kind.Widget("Right/RedRuby", &Self::rightRedruby);
  kind.Widget("Right/Ferl/Value", &Self::ownedFerlLabel);
  kind.Widget("Right/RedRuby/Value", &Self::ownedRedRubyLabel);
  kind.Widget("Right/Exchange/Title", &Self::titleExchangeCountLabel);
  kind.Widget("Right/Exchange/Value", &Self::exchangeCountLabel);
  kind.Widget("InputNumber", &Self::inputNumberPad);
  kind.Widget("InputNumber/Pad", &Self::pad);
  kind.Widget("Popup_FerlExchange", &Self::popupFerlExchangeObj);
  kind.Widget("Popup_FerlExchange/Frame/From", &Self::popupTitleLeftLabel);
  kind.Widget("Popup_FerlExchange/Frame/To", &Self::popupTitleRightLabel);
  kind.Widget("Popup_FerlExchange/Frame/RedRuby/Value", &Self::popupExchangeRedRubyValueLabel);
  kind.Widget("Popup_FerlExchange/Frame/Ferl/Value", &Self::popupExchangeFerlValueLabel);
  kind.Widget("Popup_FerlExchange/Frame/Tickets", &Self::popupRemainExchangeObj);
  kind.Widget("Popup_FerlExchange/Frame/Tickets/Value", &Self::popupRemainExchangeValueLabel);
  kind.Widget("Popup_FerlExchange/Frame/Btn_Exchange", &Self::popupExchangeButton);
  kind.Operation("OnClickExchange", &Self::OnClickExchange);
  kind.Operation("OnClickInputRedRuby", &Self::OnClickInputRedRuby);
  kind.Operation("OnClickCloseInputNumberPad", &Self::OnClickCloseInputNumberPad);
  kind.Operation("ClosePopupFerlExchange", &Self::ClosePopupFerlExchange);
  kind.Operation("OnClickPopupPlus", &Self::OnClickPopupPlus);
  kind.Operation("OnClickPopupMinus", &Self::OnClickPopupMinus);
  kind.Operation("OnClickPopupMax", &Self::OnClickPopupMax);
  kind.Operation("OnClickPopupExchange", &Self::OnClickPopupExchange);
}

void UI_MarketKestrixTradingPage::ReceiveFTExchangeBaseInfo(const Receive_FT_Exchange_Base_Info& receive) {
  // The edition KW has one rate for both ways; the others have one for each way.
  WayOf(RedRubyToFerl).ratio = IsKwEdition() ? receive.dExchangeRate : receive.exchangeRatio;
  WayOf(FerlToRedRuby).ratio = IsKwEdition() ? receive.dExchangeRate : receive.consumeRatio;
  // Widened before the subtraction, so the difference is computed in 64 bits. If it is below 0,
  // MostFerl still returns 0.
  remainExchangeCount = std::int64_t{receive.exchangeQtyMax} - receive.exchangeQty;
  redRubyAmountLabel->SetText(CommonMethod::GetCommaText(WayOf(FerlToRedRuby).ratio));
  exchangeCountLabel->SetText(std::to_string(remainExchangeCount));
  for (Way& way : ways) {
    // The editions show the rate from opposite ends. At a ratio of 1000, KW shows 1 red ruby as
    // 0.001 Ferl, and the others show 1,000 red rubies for 1 Ferl.
    if (IsKwEdition()) {
      ShowWay(way, 1);
    } else {
      way.redRuby->SetText(CommonMethod::GetCommaText(way.ratio));
      way.ferl->SetText("1");
    }
  }
  if (IsKwEdition()) {
    WayOf(RedRubyToFerl).title->SetText(Text("IDS_Change_FerlCoin_Msg25"));
    WayOf(FerlToRedRuby).title->SetText(Text("IDS_Change_FerlCoin_Msg26"));
    titleExchangeCountLabel->SetText(Text("IDS_Change_FerlCoin_Msg27"));
  }
  // The balance is unchanged, but this call also redraws the red rubies and an open popup, which
  // depends on the new ratios and limit.
  RefreshWealthData(myFerlBalance);
  // The routine of an earlier answer may still be waiting. Without the stop, both would send a
  // request at the reset.
  resetWait.Stop();
  resetWait = StartRoutine(CheckResetTime(std::clamp(receive.exchangeQtyResetBaseHour, 0, 23)));
}

void UI_MarketKestrixTradingPage::RefreshWealthData(double balanceOfFerl) {
  myFerlBalance = balanceOfFerl;
  ownedRedRubyLabel->SetText(CommonMethod::GetCommaText(RedRubies()));
  ownedFerlLabel->SetText(myFerlBalance < 0 ? Text("IDS_Unknow_Msg")
                                            : CommonMethod::GetCommaText(myFerlBalance));
  // A closed popup needs no update, since OnClickExchange draws it anew. With None, WayOf would
  // just pick the first way.
  if (popupType != None) RefreshPopup();
}

// Requests the data again when the daily limit is reset, at that hour of universal time.
Routine UI_MarketKestrixTradingPage::CheckResetTime(int resetHour) {
  // Today's midnight plus the hour. With a reset at 5, the wait ends today at 05:00 if it starts
  // at 03:00, and tomorrow if it starts at 06:00.
  DateTime reset =
      std::chrono::floor<std::chrono::days>(UI_ServerTime::UniversalNow()) + std::chrono::hours(resetHour);
  // The exact moment already counts as passed. Otherwise an answer at 05:00:00 would start a
  // routine that sends the next request at once.
  if (reset <= UI_ServerTime::UniversalNow()) reset += std::chrono::days(1);
  while (UI_ServerTime::UniversalNow() < reset) co_await Seconds(1);
  // The routine ends here. The next wait begins when the answer reaches ReceiveFTExchangeBaseInfo.
  SendRequest(Request_FT_Exchange_Base_Info(WorldMap_CM_Protocol::CM_FT_EXCHANGE_BASE_INFO));
}

void UI_MarketKestrixTradingPage::ShowWay(Way& way, std::int64_t redRubies) {
  way.redRuby->SetText(CommonMethod::GetCommaText(redRubies));
  // An unknown ratio is shown as a dash, because the 0 from FerlFor would look like a real result.
  way.ferl->SetText(way.ratio > 0 ? CommonMethod::GetCommaText(FerlFor(redRubies, way.ratio)) : "-");
}

void UI_MarketKestrixTradingPage::OnClickInputRedRuby(PopupType type) {
  if (!IsKwEdition()) return;
  ShowNumberPad(true);
  // The chosen way is recognised by its address in `ways`, so the loop variable has to be a
  // reference.
  for (Way& way : ways)
    way.input->SetSprite(Button::State::Normal, &way == &WayOf(type) ? "text_bg_15" : "text_bg_13");
  ShowWay(WayOf(type), 1);
  // The callback keeps the type and looks the way up for each typed number, so it uses the ratio
  // of the latest answer.
  pad->Edit(1, MAX_COST, [this, type](std::int64_t typed) { ShowWay(WayOf(type), typed); });
}

// The number pad hides the player's balances, but not the remaining limit.
void UI_MarketKestrixTradingPage::ShowNumberPad(bool isShown) {
  inputNumberPad->SetActive(isShown);
  for (const auto& held : {rightFerl, rightRedruby}) held->SetActive(!isShown);
}

void UI_MarketKestrixTradingPage::OnClickExchange(PopupType type) {
  if (IsKwEdition()) return OnClickPopupExchange();
  // Set before the button's condition and RefreshPopup, which take the ratio and the limit from
  // it.
  popupType = type;
  exchangeFerlAmount = 1;
  const std::string redRubies = Text("IDS_Shop_Category_Name_28");
  const bool isBuying = type == RedRubyToFerl;
  popupFerlExchangeObj->SetActive(true);
  // The upper line shows what the player gives.
  const auto place = [](const Ref<Label>& value, float height) {
    // The label's parent is moved, so the whole line changes its place, and only in height.
    SceneObject& line = *value->Object().Parent();
    const Vec3 position = line.LocalPosition();
    line.SetLocalPosition({position.x, height, position.z});
  };
  place(popupExchangeRedRubyValueLabel, isBuying ? upperLine : lowerLine);
  place(popupExchangeFerlValueLabel, isBuying ? lowerLine : upperLine);
  popupTitleLeftLabel->SetText(isBuying ? redRubies : ferlName);
  popupTitleRightLabel->SetText(isBuying ? ferlName : redRubies);
  // Tickets limit only the way into Ferl, as in MostFerl.
  popupRemainExchangeObj->SetActive(isBuying);
  popupRemainExchangeValueLabel->SetText(CommonMethod::GetCommaText(Tickets()));
  popupRemainExchangeValueLabel->color =
      remainExchangeCount < 1 ? CommonData::color_lack : FromRgb(122, 255, 0);
  popupExchangeButton->AllowWhile([this] { return CanExchange(); });
  RefreshPopup();
  backEntry.Open(UI_POPUP_STATE::MARKET_POPUP_TWOBUTTON, {this, &UI_MarketKestrixTradingPage::HidePopup});
}

// Called by the back entry when it closes. With None set, later balances no longer redraw the
// popup.
void UI_MarketKestrixTradingPage::HidePopup() {
  popupFerlExchangeObj->SetActive(false);
  popupType = None;
}

// Returns how much the player could exchange now, in whole Ferl.
double UI_MarketKestrixTradingPage::MostFerl() {
  // Out of Ferl, only the balance counts: 3.7 gives 3, and the unknown balance of -1 gives 0.
  if (popupType == FerlToRedRuby) return std::max(std::floor(myFerlBalance), 0.0);
  const double ratio = WayOf(RedRubyToFerl).ratio;
  if (ratio <= 0) return 0;
  const double affordable = std::floor(static_cast<double>(RedRubies()) / ratio);
  // The smallest of three limits. With 2,500 red rubies at a ratio of 1000, 5 left of the limit
  // and 1 ticket, the result is min(2, 5, 1) = 1.
  return std::max(std::min<double>({affordable, double(remainExchangeCount), double(Tickets())}), 0.0);
}

void UI_MarketKestrixTradingPage::RefreshPopup() {
  const Color color = CanExchange() ? Color() : CommonData::color_lack;
  popupExchangeFerlValueLabel->SetText(CommonMethod::GetCommaText(exchangeFerlAmount));
  // The reverse of FerlFor: 2 Ferl at a ratio of 1000 are 2,000 red rubies.
  popupExchangeRedRubyValueLabel->SetText(
      CommonMethod::GetCommaText(exchangeFerlAmount * WayOf(popupType).ratio));
  for (const auto& label : {popupExchangeFerlValueLabel, popupExchangeRedRubyValueLabel})
    label->color = color;
}

// Has no upper bound. An amount above MostFerl is shown in the colour for a lack, and CanExchange
// doesn't allow the button.
void UI_MarketKestrixTradingPage::OnClickPopupPlus() {
  ++exchangeFerlAmount;
  RefreshPopup();
}

void UI_MarketKestrixTradingPage::OnClickPopupMinus() {
  if (exchangeFerlAmount > 1) --exchangeFerlAmount;
  RefreshPopup();
}

void UI_MarketKestrixTradingPage::OnClickPopupMax() {
  // This may be 0, which CanExchange refuses because it is below 1. Plus then leads back to 1.
  exchangeFerlAmount = MostFerl();
  RefreshPopup();
}

void UI_MarketKestrixTradingPage::OnClickPopupExchange() {
  AskPlayer({.title = "IDS_Change_FerlCoin_Msg13",
             .text = Text("IDS_Change_FerlCoin_Msg10"),
             .yes = "IDS_Login_Button_Link",
             .onYes = AnswerTo(*this, [this] { ClosePopupFerlExchange(); })});
}
