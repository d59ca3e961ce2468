#include "practice/market/market.h"

#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

// Whichever table has the item.
template <class Read>
std::int32_t FromRow(std::int32_t item, Read read) {
  if (const auto* row = equipmentTable->GetData(item)) return read(*row);
  if (const auto* row = materialTable->GetData(item)) return read(*row);
  if (const auto* row = upgradeItemTable->GetData(item)) return read(*row);
  const auto* row = skillBookTable->GetData(item);
  return row ? read(*row) : 0;
}

} // namespace

std::int32_t Offer::Item() const {
  return static_cast<std::int32_t>(std::max({piece.itemID, stack.item_id, book.nID}));
}

bool Offer::IsOnSale() const {
  return !buyer && endsAt > SecondsSince1970();
}

Offer& Market::Add(Offer offer) {
  offer.id = ++lastId;
  return offers[offer.id] = std::move(offer);
}

Market& MarketOf(WorldService& world, const Player& player) {
  Market& market = world.Of<std::map<std::uint16_t, Market>>()[player.world];
  if (market.traders.empty()) Stock(market, world.realm, player.world);
  // What a trader hasn't sold he offers again.
  for (auto& [id, offer] : market.offers) {
    if (!offer.seller->hasClient && !offer.buyer && !offer.IsOnSale())
      offer.endsAt = SecondsSince1970() + saleSeconds;
  }
  return market;
}

std::int64_t LeastPrice(std::int32_t item) {
  return FromRow(item, [](const auto& row) {
    if constexpr (requires { row.needTrade_Greenruby; }) return row.needTrade_Greenruby;
    return std::int32_t{0};
  });
}

std::int32_t GroupOf(std::int32_t item) {
  return FromRow(item, [](const auto& row) { return row.item_group; });
}

} // namespace practice
