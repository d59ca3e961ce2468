// The store that trades tokens for red rubies. It shows the prices of today and the last three days.
#include "practice/shop/shop.h"
#include "protocol/shop/token_shop.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint16_t tokenStore = 30;
constexpr auto rubies = static_cast<std::int32_t>(WealthType::Cash);
constexpr auto tokens = static_cast<std::int32_t>(WealthType::Ferl);

const Shelf trades({
    {.id = 30001,
     .category = tokenStore,
     .item = rubies,
     .count = 100,
     .price = ItemAmount(WealthType::Ferl, 8)},
    {.id = 30002,
     .category = tokenStore,
     .item = rubies,
     .count = 500,
     .price = ItemAmount(WealthType::Ferl, 38)},
    {.id = ferlWare,
     .category = tokenStore,
     .item = tokens,
     .count = 10,
     .price = ItemAmount(WealthType::Cash, 135),
     .limit = 10,
     .limitDays = 1},
});

// Notifies the client that its wallet has changed.
template <class Answer>
void SendSale(Sale& sale, WorldMap_SM_Protocol id) {
  Answer answer(id);
  answer.ferlPurchaseID = sale.ware.id;
  sale.world.Send(sale.client, answer);
}

void SendWallet(Sale& sale) {
  sale.ware.item == tokens ? SendSale<Receive_Shop_Buy_Ferl>(sale, SM_SHOP_BUY_FERL)
                           : SendSale<Receive_Shop_Buy_ByFerl>(sale, SM_SHOP_BUY_BYFERL);
}

const SpecialWares walletTrades([](const Ware& ware) { return ware.category == tokenStore; }, nullptr,
                                SendWallet);

// Returns the price on an earlier day, which differed from the usual one by a few per cent.
double PriceOn(std::uint64_t date, double usual) {
  return std::round(usual * (1 + 0.05 * std::sin(static_cast<double>(date) * 1.7)) * 1000) / 1000;
}

// Sends the price of tokens in rubies, or of rubies in tokens.
template <class Request, class Answer, WorldMap_SM_Protocol id, auto today, auto list, int thousandths>
void SendPrices(WorldService& world, WorldClient& client, const Request&) {
  constexpr double usual = thousandths / 1000.0;
  const auto now = static_cast<std::uint64_t>(world.Today().time_since_epoch().count());
  Answer answer(id);
  answer.*today = usual; // what the store takes
  for (std::uint64_t date = now - 3; date < now; ++date)
    (answer.*list).push_back({date * day, PriceOn(date, usual)});
  world.Send(client, answer);
}

const WorldFeature prices([](WorldService& world) {
  using Ferl = Receive_Ferl_Market_Price_Info;
  using Ruby = Receive_Redruby_Market_Price_Info;
  world.On(CM_FERL_MARKET_PRICE_INFO,
           SendPrices<Request_Ferl_Market_Price_Info, Ferl, SM_FERL_MARKET_PRICE_INFO,
                      &Ferl::todayFerlUnitPrice, &Ferl::listFerlUnitPrice, 13'500>);
  world.On(CM_REDRUBY_MARKET_PRICE_INFO,
           SendPrices<Request_Redruby_Market_Price_Info, Ruby, SM_REDRUBY_MARKET_PRICE_INFO,
                      &Ruby::todayRedrubyUnitPrice, &Ruby::listRedrubyFerlUnitPrice, 80>);
});

} // namespace
} // namespace practice
