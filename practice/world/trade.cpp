#include "practice/world/trade.h"

#include "practice/world/hero/hero_load.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

int Amount(const ItemAmount& goods) {
  return static_cast<int>(std::min<std::uint64_t>(goods.count, Bag::largestStack));
}

// Returns true if the hero can pay. Adds up parts of the price with the same id.
bool CanPay(const Hero& hero, const std::vector<ItemAmount>& price) {
  std::map<std::int32_t, std::uint64_t> asked;
  for (const ItemAmount& part : price) asked[part.id] += part.count;
  return std::ranges::all_of(asked, [&hero](const auto& part) {
    const auto& [id, count] = part;
    return Purse::IsCurrency(id) ? hero.purse.Amount(WealthType{id}) >= count
                                 : std::cmp_greater_equal(hero.bag.Count(id), count);
  });
}

CSPACKET_WEALTHINFO GivePoints(WorldService& world, WorldClient& client, WealthType kind,
                               std::uint32_t count) {
  Hero& hero = client.player->Leader();
  std::uint32_t& won = kind == WealthType::StatPoint ? hero.wonStatPoints : hero.wonSkillPoints;
  won += count;
  SendPoints(world, client);
  return {static_cast<std::uint32_t>(kind), count, won};
}

CSPACKET_WEALTHINFO GiveWealth(WorldService& world, WorldClient& client, WealthType kind,
                               std::uint64_t count) {
  if (kind == WealthType::StatPoint || kind == WealthType::SkillPoint)
    return GivePoints(world, client, kind, static_cast<std::uint32_t>(count));
  Hero& hero = client.player->Leader();
  if (kind == WealthType::EXP) {
    GiveExp(world, client, count);
    return {static_cast<std::uint32_t>(kind), count, hero.totalExp};
  }
  const CSPACKET_WEALTHINFO gain = hero.purse.Add(kind, count);
  SendWealth(world, client, kind);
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

std::optional<Gains> Trade(WorldService& world, WorldClient& client, const RequestPacket& request,
                           const Bargain& bargain) {
  const bool hasRoom = HasRoomFor(client.player->Leader(), bargain.goods);
  if (!hasRoom || !Pay(world, client, bargain.price)) {
    world.Refuse(client, request, hasRoom ? Refusal::NotAffordable : Refusal::BagFull);
    return std::nullopt;
  }
  return Give(world, client, bargain.goods);
}

bool Pay(WorldService& world, WorldClient& client, const std::vector<ItemAmount>& price) {
  Hero& hero = client.player->Leader();
  if (!CanPay(hero, price)) return false;
  for (const ItemAmount& part : price) {
    if (!Purse::IsCurrency(part.id)) {
      ChangeItems(world, client, part.id, -Amount(part));
    } else if (hero.purse.Spend(WealthType{part.id}, part.count)) {
      SendWealth(world, client, WealthType{part.id});
    }
  }
  return true;
}

Gains Give(WorldService& world, WorldClient& client, const std::vector<ItemAmount>& goods) {
  Hero& hero = client.player->Leader();
  Gains gains;
  for (const ItemAmount& gift : goods) {
    if (Purse::IsCurrency(gift.id)) {
      gains.wealth.push_back(GiveWealth(world, client, WealthType{gift.id}, gift.count));
    } else if (Bag::IsStacked(gift.id)) {
      ChangeItems(world, client, gift.id, Amount(gift));
      gains.stacks.push_back({static_cast<std::uint32_t>(gift.id), static_cast<std::uint16_t>(Amount(gift))});
    } else {
      for (std::uint64_t i = 0; i < gift.count; ++i) AddUnique(hero, hero.VariantOf(gift.id), gains);
    }
  }
  return gains;
}

bool HasRoomFor(const Hero& hero, const std::vector<ItemAmount>& goods) {
  std::uint64_t places = 0;
  for (const ItemAmount& gift : goods) {
    if (Purse::IsCurrency(gift.id)) continue;
    const int held = hero.bag.Count(gift.id);
    if (Bag::IsStacked(gift.id) && held + gift.count > Bag::largestStack) return false;
    places += !Bag::IsStacked(gift.id) ? gift.count : held == 0 ? 1 : 0;
  }
  return places == 0 || hero.bag.Entries() + places <= hero.bag.size;
}

} // namespace practice
