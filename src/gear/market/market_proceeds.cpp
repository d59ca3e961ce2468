/*
 * Shows the amounts of a finished sale and, once closed, a second popup with a message. Close goes
 * through backEntry, which calls Complete; that hides the window and schedules ShowPaid.
 */
#include "gear/market/market_proceeds.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/market/trade_currency.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(MarketProceeds);

void MarketProceeds::Describe(Kind<MarketProceeds>& kind) {
  kind.Widget("Frame/Price/Value", &MarketProceeds::sellCost);
  kind.Widget("Frame/Commission/Value", &MarketProceeds::commission);
  kind.Widget("Frame/Paid/Value", &MarketProceeds::soldCost);
  kind.Member("costTypeSprite", &MarketProceeds::costTypeSprite);
  kind.Operation("Close", &MarketProceeds::Close);
  // Complete calls ShowPaid by this name through CallLater, so both strings must stay the same.
  kind.Operation("ShowPaid", &MarketProceeds::ShowPaid);
}

void MarketProceeds::Show(std::int64_t price, std::int64_t paid) {
  Object().SetActive(true);
  sellCost->SetText(CommonMethod::GetCommaText(price));
  // The fee is not passed in but is the difference: a price of 1000 with 950 paid shows 50.
  commission->SetText(CommonMethod::GetCommaText(price - paid));
  soldCost->SetText(CommonMethod::GetCommaText(paid));
  // Without an icon, the sprites keep their present image.
  if (const auto icon = TradeCurrencyIcon()) {
    for (const auto& sprite : costTypeSprite) CommonMethod::SetSprite(sprite, *icon);
  }
  backEntry.Open(UI_POPUP_STATE::MARKET_POPUP_ONEBUTTON, {this, &MarketProceeds::Complete});
}

void MarketProceeds::Complete() {
  Object().SetActive(false);
  CallLater("ShowPaid", 0); // wait, because the whole market may be closing
}

void MarketProceeds::ShowPaid() {
  // The delayed call can arrive while the object is going away; then the message is left out.
  if (Object().Leaving()) return;
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_Trade_Total_Sell_Charge_Value"),
                                                  .text = Text("IDS_Trade_Buy_Register_Wait_Success")});
}
