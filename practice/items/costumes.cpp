// The costume shop: the festival's dress for each class.
#include "practice/world_service.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {
namespace {

constexpr std::uint32_t version = 1;

// The pieces are named as those of the first class: the client knows the others'.
std::vector<CSPACKET_SHOP_TBL_PACKAGEGOODS> Costumes() {
  std::vector<CSPACKET_SHOP_TBL_PACKAGEGOODS> costumes;
  for (std::uint32_t id = 0; const std::uint32_t heroClass : {10101001, 10102001, 10103001, 10104001}) {
    auto& goods = costumes.emplace_back();
    goods.nID = ++id;
    goods.m_nGoods_Value = {31011009, 32011009, 33011009, 36011009};
    goods.m_nGoods_Count = {1, 1, 1, 1};
    goods.m_nWealth_Type = static_cast<std::uint32_t>(WealthType::Crystal);
    goods.m_nWealth_Value = 500;
    goods.m_nOnOff = 1;
    goods.m_nBuy_Job = heroClass;
    goods.m_wstrName = "IDS_Item_33011009";
  }
  return costumes;
}

void ListCostumes(WorldService& world, WorldGuest& guest, const Request_Shop_Costume_Infos& request) {
  Receive_Shop_Costume_Infos answer(WorldMap_SM_Protocol::SM_SHOP_COSTUME_INFOS);
  answer.nShopVersion = version;
  answer.nNewVersion = request.nShopVersion != version;
  if (answer.nNewVersion) answer.listCostume = Costumes();
  world.Send(guest, answer);
}

const WorldFeature costumes([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS, ListCostumes);
});

} // namespace
} // namespace practice
