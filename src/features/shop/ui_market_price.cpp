/*
 * Requests the daily prices of one of two currencies and fills a list of rows with the answer. Ask
 * notes the currency and hides the panel until the prices arrive. The packet handlers find the
 * panel through the static instance and drop an answer that doesn't match the noted currency. A
 * matching one goes to SetPopupBuyItemMarketPriceUI, which writes the texts and only then swaps
 * the description for the panel.
 */
#include "features/shop/ui_market_price.h"

#include "core/helpers/dates.h"
#include "core/helpers/widgets_by_path.h"
#include "engine/widgets/label.h"
#include "net/ask_to_show.h"
#include "net/packet_handlers.h"
#include "protocol/shop/token_shop.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_MarketPrice);

namespace {

constexpr Color risen{1, 0.3f, 0.25f, 1}, fallen{0.3f, 0.9f, 1, 1}, steady{1, 1, 1, 1};

// Only a rise needs its sign added, because a negative number brings its own: 2.5 becomes "+2.50%"
// and -2.5 becomes "-2.50%".
void ShowChange(const SceneObject& row, double percent) {
  CommonMethod::UpdateUILabel(row, "Label_fluct", fmt::format("{}{:.2f}%", percent > 0 ? "+" : "", percent));
  CommonMethod::GetUILabel(row, "Label_fluct")->color = percent > 0 ? risen : percent < 0 ? fallen : steady;
}

// The pointer to member picks the price from each day, so that both packets, whose days differ in
// type, end up as the same list of Day.
void Show(double today, const auto& list, auto price, bool isFerlInfo) {
  std::vector<UI_MarketPrice::Day> days;
  for (const auto& day : list) days.push_back({day.candleTime, day.*price});
  const auto panel = UI_MarketPrice::instance;
  if (panel && panel->Asked() == (isFerlInfo ? WealthType::Ferl : WealthType::Cash))
    panel->SetPopupBuyItemMarketPriceUI(today, days, isFerlInfo);
}

const PacketFamily prices(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  using enum WorldMap_SM_Protocol;
  handlers.On<Receive_Ferl_Market_Price_Info>({SM_FERL_MARKET_PRICE_INFO}, [](const auto& received) {
    Show(received.todayFerlUnitPrice, received.listFerlUnitPrice,
         &CSPACKET_KESTRIX_FERL_MARKETPRICE::ferlUnitPrice, true);
  });
  handlers.On<Receive_Redruby_Market_Price_Info>({SM_REDRUBY_MARKET_PRICE_INFO}, [](const auto& received) {
    Show(received.todayRedrubyUnitPrice, received.listRedrubyFerlUnitPrice,
         &CSPACKET_REDRUBY_MARKETPRICE::redrubyUnitPrice, false);
  });
});

} // namespace

void UI_MarketPrice::Describe(Kind<UI_MarketPrice>& kind) {
  kind.Widget("bg_Price/Label", &UI_MarketPrice::unit);
  kind.Widget("sprite_marketprice/Label_info", &UI_MarketPrice::note);
  kind.Widget("sprite_marketprice/Label_fluct", &UI_MarketPrice::now);
  kind.Member("rows", &UI_MarketPrice::rows);
  kind.Member("description", &UI_MarketPrice::description);
}

void UI_MarketPrice::Ask(std::int32_t product) {
  using enum WorldMap_CM_Protocol;
  instance = *this; // OnCreate hasn't run yet, because this object is hidden at first
  asked = WealthType{product};
  // Hidden before the request, so that the previous goods' prices aren't seen while the answer is
  // on its way.
  Object().SetActive(false);
  SetShown(description, true);
  if (WealthType{product} == WealthType::Cash)
    AskToShow(*this, Request_Redruby_Market_Price_Info(CM_REDRUBY_MARKET_PRICE_INFO));
  if (WealthType{product} == WealthType::Ferl)
    AskToShow(*this, Request_Ferl_Market_Price_Info(CM_FERL_MARKET_PRICE_INFO));
}

void UI_MarketPrice::SetPopupBuyItemMarketPriceUI(double today, std::span<const Day> days, bool isFerlInfo) {
  unit->SetText(Text(isFerlInfo ? "IDS_Change_FerlCoin_Msg18" : "IDS_Shop_Redgem_2"));
  note->SetText(Text(isFerlInfo ? "IDS_Change_FerlCoin_Msg21" : "IDS_Shop_Redgem_4"));
  now->SetText(fmt::to_string(today));
  // Days run from the earliest and rows from the latest, so rows are filled from the back. With 7
  // rows and 5 days, place 0 fills rows[6], place 4 fills rows[2], and rows[1] and rows[0] are
  // hidden.
  for (std::size_t place = 0; place < rows.size(); ++place) {
    const SceneObject& row = *rows[rows.size() - 1 - place];
    rows[rows.size() - 1 - place]->SetActive(place < days.size());
    if (place >= days.size()) continue;
    const auto& [time, price] = days[place];
    const double before = place > 0 ? days[place - 1].unitPrice : 0;
    CommonMethod::UpdateUILabel(row, "Label_day",
                                FormatDate(CommonMethod::ConvertTimeStampToDateTime(time), "yy.MM.dd"));
    CommonMethod::UpdateUILabel(row, "Label_price", fmt::to_string(price));
    // The change is relative to the day before: from 2.0 to 2.5 is 25%. The earliest day has none
    // before it and shows 0, as does a day after a price of 0, which can't be divided by.
    ShowChange(row, before != 0 ? (price - before) / before * 100 : 0);
  }
  Object().SetActive(true);
  SetShown(description, false);
}
