#pragma once
#include <concepts>

#include "practice/world_service.h"

// What players pay and are given. Every call tells the client its new currencies and stacks, which most
// answers leave out: so trade first, then answer.
namespace practice {

// An amount of a currency or of any kind of item: the id tells which.
struct Goods {
  Goods(WealthType currency, std::integral auto count)
      : Goods(static_cast<std::int32_t>(currency), static_cast<std::uint64_t>(count)) {}
  explicit Goods(std::integral auto id, std::uint64_t count = 1)
      : id(static_cast<std::int32_t>(id)), count(count) {}

  std::int32_t id;
  std::uint64_t count;
};

// In the records in which answers list them. The client learns of pieces and books only from such a list.
struct Gains {
  std::vector<CSPACKET_WEALTHINFO> wealth;
  std::vector<CSPACKET_EQUIPITEMINFO> pieces;
  std::vector<CSPACKET_INVEN_COUNT_INFO> stacks; // with the amounts gained
  std::vector<CSPACKET_SKILLBOOKITEMINFO> books;
};

struct Bargain {
  std::vector<Goods> price{};
  std::vector<Goods> goods{};
};

// All or nothing: when the price can't be paid or the bag has no room, the request is refused.
std::optional<Gains> Trade(WorldService& world, WorldGuest& guest, const RequestPacket& request,
                           const Bargain& bargain);

// The parts of that. Nothing is taken when anything is missing.
bool Pay(WorldService& world, WorldGuest& guest, const std::vector<Goods>& price);
// Whatever the room. Equipment comes in the variant for the hero's class.
Gains Give(WorldService& world, WorldGuest& guest, const std::vector<Goods>& goods);
bool HasRoomFor(const Hero& hero, const std::vector<Goods>& goods);

} // namespace practice
