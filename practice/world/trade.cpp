#include "practice/world/trade.h"

#include "practice/world/hero_load.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

int Amount(const Goods& goods) {
  return static_cast<int>(std::min<std::uint64_t>(goods.count, Bag::largestStack));
}

// Returns true if the hero can pay. Adds up parts of the price with the same id.
bool CanPay(const Hero& hero, const std::vector<Goods>& price) {
  std::map<std::int32_t, std::uint64_t> asked;
  for (const Goods& part : price) asked[part.id] += part.count;
  return std::ranges::all_of(asked, [&hero](const auto& part) {
    const auto& [id, count] = part;
    return Purse::IsCurrency(id) ? hero.purse.Amount(WealthType{id}) >= count
                                 : std::cmp_greater_equal(hero.bag.Count(id), count);
  });
}

CSPACKET_WEALTHINFO GivePoints(WorldService& world, WorldGuest& guest, WealthType kind, std::uint32_t count) {
  Hero& hero = guest.player->Leader();
  std::uint32_t& won = kind == WealthType::StatPoint ? hero.wonStatPoints : hero.wonSkillPoints;
  won += count;
  SendPoints(world, guest);
  return {static_cast<std::uint32_t>(kind), count, won};
}

CSPACKET_WEALTHINFO GiveWealth(WorldService& world, WorldGuest& guest, WealthType kind, std::uint64_t count) {
  if (kind == WealthType::StatPoint || kind == WealthType::SkillPoint)
    return GivePoints(world, guest, kind, static_cast<std::uint32_t>(count));
  Hero& hero = guest.player->Leader();
  if (kind == WealthType::EXP) {
    GiveExp(world, guest, count);
    return {static_cast<std::uint32_t>(kind), count, hero.totalExp};
  }
  const CSPACKET_WEALTHINFO gain = hero.purse.Add(kind, count);
  SendWealth(world, guest, kind);
  return gain;
}

void AddUnique(Hero& hero, std::int32_t id, Gains& gains) {
  if (equipmentTable->GetData(id)) {
    gains.pieces.push_back(hero.bag.AddPiece(id));
  } else if (skillBookTable->GetData(id)) {
    gains.books.push_back(hero.bag.AddBook(id));
  }
}

} // namespace

std::optional<Gains> Trade(WorldService& world, WorldGuest& guest, const RequestPacket& request,
                           const Bargain& bargain) {
  const bool hasRoom = HasRoomFor(guest.player->Leader(), bargain.goods);
  if (!hasRoom || !Pay(world, guest, bargain.price)) {
    world.Refuse(guest, request, hasRoom ? Refusal::NotAffordable : Refusal::BagFull);
    return std::nullopt;
  }
  return Give(world, guest, bargain.goods);
}

bool Pay(WorldService& world, WorldGuest& guest, const std::vector<Goods>& price) {
  Hero& hero = guest.player->Leader();
  if (!CanPay(hero, price)) return false;
  for (const Goods& part : price) {
    if (!Purse::IsCurrency(part.id)) {
      ChangeItems(world, guest, part.id, -Amount(part));
    } else if (hero.purse.Spend(WealthType{part.id}, part.count)) {
      SendWealth(world, guest, WealthType{part.id});
    }
  }
  return true;
}

Gains Give(WorldService& world, WorldGuest& guest, const std::vector<Goods>& goods) {
  Hero& hero = guest.player->Leader();
  Gains gains;
  for (const Goods& gift : goods) {
    if (Purse::IsCurrency(gift.id)) {
      gains.wealth.push_back(GiveWealth(world, guest, WealthType{gift.id}, gift.count));
    } else if (Bag::IsStacked(gift.id)) {
      ChangeItems(world, guest, gift.id, Amount(gift));
      gains.stacks.push_back({static_cast<std::uint32_t>(gift.id), static_cast<std::uint16_t>(Amount(gift))});
    } else {
      for (std::uint64_t i = 0; i < gift.count; ++i) AddUnique(hero, hero.VariantOf(gift.id), gains);
    }
  }
  return gains;
}

bool HasRoomFor(const Hero& hero, const std::vector<Goods>& goods) {
  std::uint64_t places = 0;
  for (const Goods& gift : goods) {
    if (Purse::IsCurrency(gift.id)) continue;
    const int held = hero.bag.Count(gift.id);
    if (Bag::IsStacked(gift.id) && held + gift.count > Bag::largestStack) return false;
    places += !Bag::IsStacked(gift.id) ? gift.count : held == 0 ? 1 : 0;
  }
  return places == 0 || hero.bag.Entries() + places <= hero.bag.size;
}

} // namespace practice
