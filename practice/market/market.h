#pragma once
#include "practice/world/trade.h"
#include "protocol/shop/auction.h"

namespace practice {

// An item that a player or one of the market's own traders sells.
struct Offer {
  std::int32_t Item() const;
  int Count() const { return stack.item_id != 0 ? stack.item_qty : 1; }
  bool IsOnSale() const; // true if it is neither sold nor expired

  std::uint64_t id = 0;
  std::shared_ptr<Player> seller, buyer{}; // `buyer` is null until somebody has bought it
  CSPACKET_EQUIPITEMINFO piece{}; // only one of `piece`, `stack` and `book` is set
  CSPACKET_INVEN_COUNT_INFO stack{};
  CSPACKET_SKILLBOOKITEMINFO book{};
  std::uint32_t price = 0; // for all items together
  std::uint32_t password = 0; // 0: no password
  std::uint64_t offeredAt = 0, endsAt = 0; // seconds since 1970
  bool isSettled = false;
  bool isReported = false; // true once the seller was notified that the offer is sold or has expired

  void Layout(StateCodec& io) {
    io(id, seller, buyer, piece, stack, book, price, password, offeredAt, endsAt, isSettled, isReported);
  }
};

// The market of one world.
struct Market {
  Offer& Add(Offer offer);
  void Layout(StateCodec& io);

  std::map<std::uint64_t, Offer> offers; // by id
  std::uint64_t lastId = 0; // ids aren't reused, because a client's list may still show a withdrawn offer
  std::vector<std::shared_ptr<Player>> traders; // bots that are in no place
};

// Returns the market of the player's world. Its traders put their goods on sale at the first call.
Market& MarketOf(WorldService& world, const Player& player);
// Same, but returns null if nobody has called `MarketOf` for that world yet.
Market* OpenMarketOf(WorldService& world, const Player& player);
void Stock(Market& market, Realm& realm, std::uint16_t world);

// Why the market refuses a request, besides the reasons of every trade.
enum class MarketRefusal : std::uint16_t {
  SoldMeanwhile = 9842,
  WrongPassword = 9851,
  Gone,
  NoSuchSeller = 9871
};

inline constexpr std::uint64_t saleSeconds = 48 * 3600;
void PutOnSale(Offer& offer); // starts the time of the sale now
// Sells the offer to a trader if it is equipment at the least price. Traders don't buy anything else, because
// the shop sells it for gold, which would then turn into crystals. They buy by themselves some time after an
// offer was made.
void SellToTrader(Market& market, Offer& offer);
// Returns false for equipment that can't be worn. Traders neither buy nor sell it, because the market shows
// its stats as if it were a weapon or armour like any other.
bool IsDealtIn(std::int32_t item);
// Returns the least price for one item, or 0 if any price is allowed.
std::int64_t LeastPrice(std::int32_t item);
// Returns the lowest price at which a trader sells one item.
std::int64_t TradersPrice(std::int32_t item);
std::int32_t GroupOf(std::int32_t item);

} // namespace practice
