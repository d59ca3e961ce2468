// The costume shop: four looks for each class. Who has bought one can't buy it again.
#include <set>

#include "practice/world/trade.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {
namespace {

// Sells sixteen costumes, four looks for each of four classes, and remembers which ones a player
// has bought. `Costumes` builds the same list with the same ids at each call, so `BuyCostume`
// finds what `ListCostumes` has shown. A purchase goes through `Trade` and is then recorded in the
// player's `Wardrobe`, which blocks a second one.
constexpr std::uint32_t version = 1, firstCostume = 9001;

struct Look {
  std::uint32_t grade; // the pieces' ids say it
  WealthType currency;
  std::uint32_t price;
  std::uint32_t tag;
};

// The order matters: a costume's id, name and image follow from its place here, and `Wardrobe`
// remembers ids.
constexpr Look looks[] = {{1, WealthType::Crystal, 500, 0},
                          {3, WealthType::Gold, 300'000, 1},
                          {4, WealthType::Crystal, 900, 2},
                          {5, WealthType::Crystal, 1500, 3}};
constexpr std::uint32_t heroClasses[] = {10101001, 10102001, 10103001, 10104001};

// The pieces are named as those of the first class: the client knows the others'.
std::vector<CSPACKET_SHOP_TBL_PACKAGEGOODS> Costumes() {
  std::vector<CSPACKET_SHOP_TBL_PACKAGEGOODS> costumes;
  for (const std::uint32_t heroClass : heroClasses) {
    for (std::uint32_t order = 0; const Look& look : looks) {
      auto& goods = costumes.emplace_back();
      // The new entry is already counted, hence the - 1. The third look of the second class is the
      // seventh entry and gets 9001 + 7 - 1 = 9007.
      goods.nID = firstCostume + static_cast<std::uint32_t>(costumes.size()) - 1;
      goods.m_nPackage_Order = static_cast<std::uint16_t>(++order);
      for (std::size_t i = 0; const std::uint32_t part : {32, 33, 36, 31}) {
        // For example, part 32 of grade 3 is 32'000'000 + 11'009 + 2 * 1000 = 32'013'009.
        goods.m_nGoods_Value[i] = part * 1'000'000 + 11'009 + (look.grade - 1) * 1000;
        goods.m_nGoods_Count[i++] = 1;
      }
      goods.m_nWealth_Type = static_cast<std::uint32_t>(look.currency);
      goods.m_nWealth_Value = look.price;
      goods.m_nOnOff = 1;
      goods.m_nPackage_Tag = look.tag;
      goods.m_nBuy_Job = heroClass;
      goods.m_wstrName = "IDS_Costume_" + std::to_string(order);
      goods.m_wstrPackageImage = "shop/costume_" + std::to_string(order);
    }
  }
  return costumes;
}

struct Wardrobe {
  std::set<std::uint32_t> bought;
};

void ListCostumes(WorldService& world, WorldGuest& guest, const Request_Shop_Costume_Infos& request) {
  Receive_Shop_Costume_Infos answer(WorldMap_SM_Protocol::SM_SHOP_COSTUME_INFOS);
  answer.nShopVersion = version;
  // A client with the same version gets no list and keeps its own, so a change of the looks needs
  // a new `version`. The purchases are sent in both cases, because they depend on the player.
  answer.nNewVersion = request.nShopVersion != version;
  for (const std::uint32_t id : guest.player->Of<Wardrobe>().bought)
    answer.listPurchaselimit.push_back({.m_nID = id, .m_nBuyQty = 1, .m_nBuyMaxQty = 1});
  if (answer.nNewVersion) answer.listCostume = Costumes();
  world.Send(guest, answer);
}

void BuyCostume(WorldService& world, WorldGuest& guest, const Request_Shop_Buy& request) {
  const auto costumes = Costumes();
  // The price and the pieces come from this list. The request only names the id.
  const auto wanted = std::ranges::find(costumes, request.m_nShopID, &CSPACKET_SHOP_TBL_PACKAGEGOODS::nID);
  auto& bought = guest.player->Of<Wardrobe>().bought;
  if (wanted == costumes.end() || bought.contains(request.m_nShopID))
    return world.Refuse(guest, request, Refusal::NotUsable);
  Bargain bargain{.price = {Goods(wanted->m_nWealth_Type, wanted->m_nWealth_Value)}};
  for (const std::uint32_t piece : wanted->m_nGoods_Value) {
    if (piece != 0) bargain.goods.emplace_back(piece);
  }
  auto gains = Trade(world, guest, request, bargain);
  if (!gains) return;
  // Recorded only after the trade, so that a player who couldn't pay can try again.
  bought.insert(request.m_nShopID);
  Receive_Shop_Buy answer(WorldMap_SM_Protocol::SM_SHOP_BUY);
  answer.listEquips = std::move(gains->pieces);
  world.Send(guest, answer);
}

const WorldFeature costumes([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS, ListCostumes);
  world.On(WorldMap_CM_Protocol::CM_SHOP_BUY, BuyCostume);
});

} // namespace
} // namespace practice
