// Goods paid through a store. No store reports to this server, so it takes each order for paid after a while.
#include <deque>

#include "practice/world_service.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr double secondsToPay = 3;

struct Orders {
  std::deque<CSPACKET_SHOP_INAPP_RESERVE_RESULT> open;
  int count = 0;
  double waited = 0; // for the oldest
};

void Reserve(WorldService& world, WorldGuest& guest, const Request_Shop_InApp_Reserve& request) {
  Orders& orders = guest.player->Of<Orders>();
  Receive_Shop_InApp_Reserve answer(SM_SHOP_INAPP_RESERVE);
  answer.result = {request.info.wstrProductID, "order-" + std::to_string(++orders.count)};
  orders.open.push_back(answer.result);
  world.Send(guest, answer);
}

void Settle(WorldService& world, WorldGuest& guest, double seconds) {
  Orders& orders = guest.player->Of<Orders>();
  if (orders.open.empty()) return;
  orders.waited += seconds;
  if (orders.waited < secondsToPay) return;
  Receive_Shop_InApp_Complete paid(SM_SHOP_INAPP_COMPLETE);
  paid.wstrProductID = orders.open.front().wstrProductID;
  paid.wstrOrderID = orders.open.front().wstrOrderID;
  orders.open.pop_front();
  orders.waited = 0;
  world.Send(guest, paid);
}

const WorldFeature purchases([](WorldService& world) {
  world.On(CM_SHOP_INAPP_RESERVE, Reserve);
  world.OnUpdate(Settle);
});

} // namespace

} // namespace practice
