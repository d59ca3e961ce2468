#pragma once
#include "practice/world/trade.h"
#include "protocol/shop/auction.h"

// What players and the market's own traders sell to one another.
namespace practice {

struct Offer {
  std::int32_t Item() const;
  int Count() const { return stack.item_id != 0 ? stack.item_qty : 1; }
  bool IsOnSale() const; // neither sold nor over

  std::uint64_t id = 0;
  std::shared_ptr<Player> seller, buyer{}; // no buyer as long as nobody has taken it
  CSPACKET_EQUIPITEMINFO piece{}; // it is one of these three
  CSPACKET_INVEN_COUNT_INFO stack{};
  CSPACKET_SKILLBOOKITEMINFO book{};
  std::uint32_t price = 0; // of all together
  std::uint32_t password = 0; // 0: none
  std::uint64_t offeredAt = 0, endsAt = 0; // in seconds since 1970
  bool isSettled = false;

  void Layout(StateCodec& io) {
    io(id, seller, buyer, piece, stack, book, price, password, offeredAt, endsAt, isSettled);
  }
};

// Of one world.
struct Market {
  Offer& Add(Offer offer);
  void Layout(StateCodec& io);

  std::map<std::uint64_t, Offer> offers; // by id
  std::uint64_t lastId = 0; // a withdrawn offer may still be on a list: no id is given twice
  std::vector<std::shared_ptr<Player>> traders; // they have no client and stand nowhere
};

// Stocked by its traders when it is first asked for.
Market& MarketOf(WorldService& world, const Player& player);
void Stock(Market& market, Realm& realm, std::uint16_t world);

// Why a deal is refused, beside what every trade may be refused for.
enum class MarketRefusal : std::uint16_t {
  NoRoom = 9841,
  SoldMeanwhile,
  WrongPassword = 9851,
  Gone,
  NoSuchSeller = 9871
};

inline constexpr std::uint64_t saleSeconds = 48 * 3600;
void PutOnSale(Offer& offer); // from now on
// If it costs the least, for which traders sell too: whoever paid more would make money out of nothing. A
// trader does so by himself a while after it was put on sale.
void SellToTrader(Market& market, Offer& offer);
// Of one; 0 for what may go for any price.
std::int64_t LeastPrice(std::int32_t item);
std::int32_t GroupOf(std::int32_t item);

} // namespace practice
