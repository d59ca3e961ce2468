// The costume shop, whose shelves are still empty.
#include "practice/world_service.h"
#include "protocol/shop/shop_catalogue.h"

namespace practice {
namespace {

constexpr std::uint32_t version = 1;

void ListCostumes(WorldService& world, WorldGuest& guest, const Request_Shop_Costume_Infos& request) {
  Receive_Shop_Costume_Infos answer(WorldMap_SM_Protocol::SM_SHOP_COSTUME_INFOS);
  answer.nShopVersion = version;
  // True for every number but ours, whether lower or higher: a client that sends 0 is told of a
  // new version, one that sends 1 is not.
  answer.nNewVersion = request.nShopVersion != version;
  world.Send(guest, answer);
}

const WorldFeature costumes([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS, ListCostumes);
});

} // namespace
} // namespace practice
