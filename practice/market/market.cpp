#include "practice/market/market.h"

#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

constexpr std::uint64_t secondsToSale = 60;

struct Markets {
  static constexpr std::string_view savedAs = "markets";
  void Layout(StateCodec& io) { io(byWorld); }

  std::map<std::uint16_t, Market> byWorld;
};

// Reads the row of the item from the table that has it.
template <class Read>
std::int32_t FromRow(std::int32_t item, Read read) {
  if (const auto* row = equipmentTable->GetData(item)) return read(*row);
  if (const auto* row = materialTable->GetData(item)) return read(*row);
  if (const auto* row = upgradeItemTable->GetData(item)) return read(*row);
  const auto* row = skillBookTable->GetData(item);
  return row ? read(*row) : 0;
}

// Returns the lowest price at which a trader sells all items of the offer.
std::uint32_t LowestPrice(const Offer& offer) {
  return static_cast<std::uint32_t>(TradersPrice(offer.Item()) * offer.Count());
}

// Returns true if the buyer no longer exists. The offer can't be sold again, since its seller has the money.
bool HasLostItsBuyer(const Offer& offer) {
  return offer.isSettled && !offer.buyer;
}

// Deletes settled trades after a while, or the market would grow with each sale. Sales whose seller still has
// to collect his money stay.
void ForgetOldTrades(Market& market, std::uint64_t now) {
  constexpr std::uint64_t keepingTime = 30 * 24 * 3600; // seconds
  std::erase_if(market.offers, [now](const auto& entry) {
    const Offer& offer = entry.second;
    return offer.buyer && offer.isSettled && offer.endsAt + keepingTime <= now;
  });
}

// Puts a trader's offer on sale again once it has ended, with new ids: the last buyer has the old item, and a
// client's list may still show the old offer. A sold offer stays in its buyer's list of trades.
void Restock(Market& market, Offer& ended) {
  Offer offer = ended;
  offer.buyer = nullptr;
  if (offer.piece.itemID != 0) offer.piece.uniqueID = Bag::ids.Next();
  if (offer.book.nID != 0) offer.book.nSkillBookIdx = Bag::ids.Next();
  offer.price = std::max(offer.price, LowestPrice(offer)); // prices were lower in older tables
  if (IsDealtIn(offer.Item())) PutOnSale(market.Add(std::move(offer)));
  if (ended.buyer)
    ended.isSettled = true;
  else
    market.offers.erase(ended.id);
}

} // namespace

std::int32_t Offer::Item() const {
  return static_cast<std::int32_t>(std::max({piece.itemID, stack.item_id, book.nID}));
}

bool Offer::IsOnSale() const {
  return !buyer && endsAt > SecondsSince1970();
}

void Market::Layout(StateCodec& io) {
  io(offers, lastId, traders);
  if (!io.Reads()) return;
  std::erase(traders, nullptr);
  const auto isTraders = [this](const Offer& offer) { return std::ranges::count(traders, offer.seller) > 0; };
  std::erase_if(offers, [&isTraders](const auto& entry) {
    const Offer& offer = entry.second;
    const bool isOutdated = !offer.buyer && isTraders(offer) && !IsDealtIn(offer.Item());
    return !offer.seller || isOutdated || HasLostItsBuyer(offer) || !Bag::MayHold(offer.Item());
  });
  for (auto& [id, offer] : offers) {
    if (offer.piece.itemID != 0) FollowTables(offer.piece);
    // End traders' offers from older tables that would be too cheap now.
    if (isTraders(offer) && offer.price < LowestPrice(offer)) offer.endsAt = 0;
  }
}

Offer& Market::Add(Offer offer) {
  offer.id = ++lastId;
  return offers[offer.id] = std::move(offer);
}

Market& MarketOf(WorldService& world, const Player& player) {
  Market& market = world.Of<Markets>().byWorld[player.world];
  if (market.traders.empty()) Stock(market, world.realm, player.world);
  const std::uint64_t now = world.SecondsSince1970();
  ForgetOldTrades(market, now);
  std::vector<std::uint64_t> ended; // ids of the offers by traders that have ended
  for (auto& [id, offer] : market.offers) {
    const std::uint64_t due = offer.offeredAt + secondsToSale;
    if (!offer.seller->hasClient) {
      if (offer.endsAt <= now && !offer.isSettled) ended.push_back(id);
    } else if (!offer.buyer && due <= now && due < offer.endsAt) {
      SellToTrader(market, offer);
    }
  }
  for (const std::uint64_t id : ended) Restock(market, market.offers.at(id));
  return market;
}

Market* OpenMarketOf(WorldService& world, const Player& player) {
  return world.Of<Markets>().byWorld.contains(player.world) ? &MarketOf(world, player) : nullptr;
}

void PutOnSale(Offer& offer) {
  offer.offeredAt = SecondsSince1970();
  offer.endsAt = offer.offeredAt + saleSeconds;
}

void SellToTrader(Market& market, Offer& offer) {
  const std::int64_t least = std::max<std::int64_t>(LeastPrice(offer.Item()), 1) * offer.Count();
  if (offer.piece.itemID != 0 && IsDealtIn(offer.Item()) && offer.password == 0 && offer.price <= least)
    offer.buyer = market.traders[offer.id % market.traders.size()];
}

bool IsDealtIn(std::int32_t item) {
  const auto* row = equipmentTable->GetData(item);
  return !row || ItemVariety{row->item_variety} == ItemVariety::NORMAL;
}

std::int64_t LeastPrice(std::int32_t item) {
  return FromRow(item, [](const auto& row) {
    if constexpr (requires { row.needTrade_Greenruby; }) return row.needTrade_Greenruby;
    return std::int32_t{0};
  });
}

std::int64_t TradersPrice(std::int32_t item) {
  constexpr int forEquipment = 20; // times what they pay for it
  return std::max<std::int64_t>(LeastPrice(item), 1) * (equipmentTable->GetData(item) ? forEquipment : 1);
}

std::int32_t GroupOf(std::int32_t item) {
  return FromRow(item, [](const auto& row) { return row.item_group; });
}

} // namespace practice
