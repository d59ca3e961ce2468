// The costume shop. It has four costumes for each class. A player can buy each one once.
#include "practice/shop/shop.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {
namespace {

struct CostumeLook {
  std::int32_t grade; // part of the pieces' ids
  ItemAmount price;
  std::uint16_t tag;
};

const CostumeLook looks[] = {{1, ItemAmount(WealthType::Crystal, 500), 0},
                             {3, ItemAmount(WealthType::Gold, 300'000), 1},
                             {4, ItemAmount(WealthType::Crystal, 900), 2},
                             {5, ItemAmount(WealthType::Crystal, 1500), 3}};
constexpr std::uint32_t heroClasses[] = {10101001, 10102001, 10103001, 10104001};

// Returns all costumes. They contain the pieces of the first class, which client and bag replace by those of
// the hero's class.
std::vector<Ware> Costumes() {
  std::vector<Ware> costumes;
  for (const std::uint32_t heroClass : heroClasses) {
    for (int number = 1; const CostumeLook& look : looks) {
      Ware costume{.id = costumeCategory * 1000 + heroClass / 1000 % 10 * 10 + number,
                   .category = costumeCategory,
                   .price = look.price,
                   .limit = 1,
                   .tag = look.tag,
                   .name = fmt::format("IDS_Costume_{}", number),
                   .icon = fmt::format("shop/costume_{}", number)};
      for (const std::int32_t part : {32, 33, 36, 31})
        costume.contents.emplace_back(part * 1'000'000 + 10'009 + look.grade * 1000);
      costumes.push_back(costume);
      ++number;
    }
  }
  return costumes;
}

const Shelf shelf(Costumes());

void ListCostumes(WorldService& world, WorldClient& client, const Request_Shop_Costume_Infos& request) {
  Receive_Shop_Costume_Infos answer(WorldMap_SM_Protocol::SM_SHOP_COSTUME_INFOS);
  answer.nShopVersion = ShopVersion(world);
  answer.nNewVersion = request.nShopVersion != answer.nShopVersion;
  for (const Ware* costume : WaresOf(costumeCategory)) {
    if (LeftToBuy(world, client, *costume) == 0) answer.listPurchaselimit.push_back({costume->id, 1, 1});
    if (!answer.nNewVersion) continue;
    auto& row = answer.listCostume.emplace_back(PackageRowOf(*costume));
    row.m_nPackage_Order = costume->id % 10;
    row.m_nBuy_Job = ClassOfCostume(*costume);
  }
  world.Send(client, answer);
}

const WorldFeature costumes([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS, ListCostumes);
});

} // namespace

std::int32_t ClassOfCostume(const Ware& costume) {
  return static_cast<std::int32_t>(10'100'001 + costume.id / 10 % 10 * 1000);
}

} // namespace practice
