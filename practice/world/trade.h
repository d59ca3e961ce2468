#pragma once
#include <concepts>

#include "practice/world_service.h"

// Payments and rewards. Each function notifies the client of its new currencies and stacks, which most
// answers don't contain. So trade first and answer afterwards.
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
// no other message tells the client about them.
struct Gains {
  std::vector<CSPACKET_WEALTHINFO> wealth;
  std::vector<CSPACKET_EQUIPITEMINFO> pieces;
  std::vector<CSPACKET_INVEN_COUNT_INFO> stacks; // with the amounts gained, not the totals
  std::vector<CSPACKET_SKILLBOOKITEMINFO> books;
};

struct Bargain {
  std::vector<ItemAmount> price{};
  std::vector<ItemAmount> goods{};
};

// Takes the price and gives the goods. Refuses the request and changes nothing if the player can't pay or has
// no room.
std::optional<Gains> Trade(WorldService& world, WorldClient& client, const RequestPacket& request,
                           const Bargain& bargain);

// Returns false and takes nothing if the player can't pay everything.
bool Pay(WorldService& world, WorldClient& client, const std::vector<ItemAmount>& price);
// Gives the items even if the bag is full. Equipment is changed to that of the hero's class.
Gains Give(WorldService& world, WorldClient& client, const std::vector<ItemAmount>& goods);
bool HasRoomFor(const Hero& hero, const std::vector<ItemAmount>& goods);

} // namespace practice
