// What tokens and red rubies have cost on the last three days, and cost today.
#include "practice/shop/shop.h"
#include "protocol/shop/token_shop.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// It rises and falls by a few hundredths.
double PriceOn(std::uint64_t date, double usual) {
  return std::round(usual * (1 + 0.05 * std::sin(static_cast<double>(date) * 1.7)) * 1000) / 1000;
}

template <class Request, class Answer, WorldMap_SM_Protocol id, auto today, auto list, int usual>
void TellPrices(WorldService& world, WorldGuest& guest, const Request&) {
  const auto now = static_cast<std::uint64_t>(world.Today().time_since_epoch().count());
  Answer answer(id);
  answer.*today = PriceOn(now, usual);
  for (std::uint64_t date = now - 3; date < now; ++date)
    (answer.*list).push_back({date * day, PriceOn(date, usual)});
  world.Send(guest, answer);
}

const WorldFeature prices([](WorldService& world) {
  using Ferl = Receive_Ferl_Market_Price_Info;
  using Ruby = Receive_Redruby_Market_Price_Info;
  world.On(CM_FERL_MARKET_PRICE_INFO,
           TellPrices<Request_Ferl_Market_Price_Info, Ferl, SM_FERL_MARKET_PRICE_INFO,
                      &Ferl::todayFerlUnitPrice, &Ferl::listFerlUnitPrice, 40>);
  world.On(CM_REDRUBY_MARKET_PRICE_INFO,
           TellPrices<Request_Redruby_Market_Price_Info, Ruby, SM_REDRUBY_MARKET_PRICE_INFO,
                      &Ruby::todayRedrubyUnitPrice, &Ruby::listRedrubyFerlUnitPrice, 3>);
});

} // namespace
} // namespace practice
