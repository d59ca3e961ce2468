#pragma once
#include <concepts>

#include "practice/world_service.h"

// Payments and rewards. Whatever a player gives and gets at once is one bargain. It is made completely or not
// at all, and nothing else takes from the bag or the purse, so no feature ever has to give anything back.
// Each function notifies the client of its new currencies and stacks, which most answers don't contain. So
// trade first and answer afterwards.
namespace practice {

// An amount of a currency or of an item. The ids of both differ.
struct ItemAmount {
  ItemAmount(WealthType currency, std::integral auto count)
      : ItemAmount(static_cast<std::int32_t>(currency), static_cast<std::uint64_t>(count)) {}
  explicit ItemAmount(std::integral auto id, std::uint64_t count = 1)
      : id(static_cast<std::int32_t>(id)), count(count) {}

  std::int32_t id;
  std::uint64_t count;
};

// The player's gains, as the records that answers contain. Answers have to list equipment and books, because
// no other message tells the client about them. If yours can't, call `SendUnlisted`.
struct Gains {
  std::vector<CSPACKET_WEALTHINFO> wealth;
  std::vector<CSPACKET_EQUIPITEMINFO> pieces;
  std::vector<CSPACKET_INVEN_COUNT_INFO> stacks; // with the amounts gained, not the totals
  std::vector<CSPACKET_SKILLBOOKITEMINFO> books;
  std::vector<ItemAmount> mailed; // only by `Give`: goods for which the hero had no room
};

struct Bargain {
  std::vector<ItemAmount> price{};
  std::vector<ItemAmount> goods{}; // equipment is changed to that of the hero's class
  std::vector<std::uint64_t> spares{}; // unique ids of the hero's pieces and books that are used up
  // Goods with values of their own, which they keep, such as pieces from the market.
  std::vector<CSPACKET_EQUIPITEMINFO> pieces{};
  std::vector<CSPACKET_SKILLBOOKITEMINFO> books{};
};

// Returns the reason if the hero can't pay, a spare is missing or in use, or bag and purse have no room for
// the goods. The price is taken first, which may make room.
std::optional<Refusal> WhyNoTrade(const Hero& hero, const Bargain& bargain);

// Takes the price and gives the goods. Returns `nullopt` and changes nothing if `WhyNoTrade` has a reason.
// If it is called with a request, it also sends the refusal.
std::optional<Gains> Trade(WorldService& world, WorldClient& client, const Bargain& bargain);
std::optional<Gains> Trade(WorldService& world, WorldClient& client, const RequestPacket& request,
                           const Bargain& bargain);

// Gives rewards that can't be refused any more. Those for which the hero has no room are mailed.
Gains Give(WorldService& world, WorldClient& client, const std::vector<ItemAmount>& goods);
// Same, without notifying the client: for answers whose amounts it adds up itself.
Gains GiveSilently(WorldService& world, Player& player, const std::vector<ItemAmount>& goods);

// Sends the whole bag if the gains contain equipment or books.
void SendUnlisted(WorldService& world, WorldClient& client, const Gains& gains);

} // namespace practice
