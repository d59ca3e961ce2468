// Goods of the market's traders: some of every kind, and many of what all players need.
#include <random>

#include "practice/market/market.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

constexpr std::array names{"Merchant Ada", "Merchant Berend", "Merchant Celia", "Merchant Dorin"};
constexpr std::array wellStocked{52001001, 54001001}; // ore and potions
constexpr int many = 256, few = 2;
constexpr std::array<std::uint64_t, 4> durations{90, 1'500, 4 * 3600, saleSeconds};

// Gathers item numbers through `Add`, then turns each of them into an offer in `OfferAll`. A
// second call of `OfferAll` would offer everything again, since `items` isn't emptied.
class Stocker {
 public:
  explicit Stocker(Market& market) : market(market) {}

  void Add(std::int32_t item) {
    if (!IsDealtIn(item)) return;
    // Every copy becomes an offer of its own: ore gets 256 offers of 1 to 50 pieces each, not one
    // big stack.
    items.insert(items.end(), std::ranges::count(wellStocked, item) > 0 ? many : few, item);
  }
  // Offers the goods in random order, so that each list is a mixture.
  void OfferAll() {
    std::ranges::shuffle(items, random);
    for (const std::int32_t item : items) Offer(item);
  }

 private:
  int Between(int least, int most) { return std::uniform_int_distribution(least, most)(random); }

  void Offer(std::int32_t item) {
    const std::size_t number = market.offers.size();
    // The traders take turns. `Stock` has to add them first, because the remainder by zero is
    // undefined.
    practice::Offer offer{.seller = market.traders[number % market.traders.size()]};
    // The bag just builds the item. The offer holds its own copy, so the bag may end with this
    // call.
    Bag shelf;
    if (Bag::IsStacked(item)) {
      offer.stack = shelf.AddToStack(static_cast<std::uint32_t>(item), Between(1, 50));
    } else if (equipmentTable->GetData(item)) {
      offer.piece = shelf.AddPiece(item);
      offer.piece.enchant_level = static_cast<std::uint8_t>(Between(0, 3));
    } else {
      offer.book = shelf.AddBook(item);
    }
    const std::int64_t least = TradersPrice(item) * offer.Count();
    // Asks 1.0 to 4.0 times the least price. Multiplying before dividing keeps the tenths: a least
    // price of 500 and a draw of 25 give 1250.
    offer.price = static_cast<std::uint32_t>(least * Between(10, 40) / 10);
    // The extra seconds keep offers of equal duration from ending together: offer number 5 lasts
    // 1500 + 5 seconds, number 9 lasts 1500 + 9.
    offer.endsAt = SecondsSince1970() + durations[number % durations.size()] + number % 60;
    market.Add(std::move(offer));
  }

  Market& market;
  std::vector<std::int32_t> items;
  // Each draw depends on those before it, so one more draw or item changes the offers that follow.
  std::mt19937 random; // default seed: the same stock each time
};

} // namespace

// Expects a market without traders. Another call would add four more and a second set of goods.
void Stock(Market& market, Realm& realm, std::uint16_t world) {
  for (const std::string_view english : names) {
    const std::string name = realm.InItsTongue(english);
    const auto trader = std::make_shared<Player>(world);
    trader->hasClient = false;
    trader->nickname = realm.IsTaken(world, name) ? name + " 2" : name;
    market.traders.push_back(trader);
    // `Memory::Save` finds the traders through this list, as they belong to no account.
    realm.traders.push_back(trader);
  }
  Stocker stocker(market);
  const auto addAll = [&stocker](const auto& table, ProductType type) {
    for (const std::int32_t item : table->GetIDList()) {
      if (ProductTypeById(item) == type) stocker.Add(item);
    }
  };
  addAll(equipmentTable, ProductType::Equip);
  addAll(materialTable, ProductType::MaterialItem);
  addAll(upgradeItemTable, ProductType::UpgradeItem);
  addAll(skillBookTable, ProductType::SecretBook);
  stocker.OfferAll();
}

} // namespace practice
