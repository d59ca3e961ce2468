/*
 * Settles a bargain in two stages: the whole of it is checked against the hero as he stands, and
 * only then are bag and purse changed. `WhyNoTrade` does the checking for every path, and the
 * steps after it rely on its answer. `Trade` makes the bargain whole or not at all, while `Give`
 * and `GiveSilently` try each gift by itself and mail what doesn't fit. On the way `Gains`
 * collects the records that the caller needs for his answer, so it has to be passed through each
 * step that adds something.
 */
#include "practice/world/trade.h"

#include "practice/world/hero/hero_load.h"
#include "practice/world/mail.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/kw_rewards.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

// Returns true if the hero can pay. Adds up parts of the price with the same id.
bool CanPay(const Hero& hero, const std::vector<ItemAmount>& price) {
  // Without this sum, two parts of 60 with the same id would each pass against 100 held, although
  // 120 are asked. An empty price always passes.
  std::map<std::int32_t, std::uint64_t> asked;
  for (const ItemAmount& part : price) asked[part.id] += part.count;
  return std::ranges::all_of(asked, [&hero](const auto& part) {
    const auto& [id, count] = part;
    return Purse::IsCurrency(id) ? hero.purse.Amount(WealthType{id}) >= count
                                 : std::cmp_greater_equal(hero.bag.Count(id), count);
  });
}

// Compares bag and purse as they would be after the bargain with their limits.
std::optional<Refusal> WhyNoRoom(const Hero& hero, const Bargain& bargain) {
  // Price and goods with the same id are netted: a price of 30 and a gift of 50 count as a change
  // of +20.
  std::map<std::int32_t, std::int64_t> changes; // change of each currency and stack, by its id
  // The net number of bag entries. Two spares given for one piece make -1, so that bargain fits
  // even into a full bag.
  std::int64_t entries = std::ssize(bargain.pieces) + std::ssize(bargain.books) - std::ssize(bargain.spares);
  for (const ItemAmount& part : bargain.price) changes[part.id] -= static_cast<std::int64_t>(part.count);
  for (const ItemAmount& gift : bargain.goods) {
    const auto count = static_cast<std::int64_t>(gift.count);
    if (Purse::IsCurrency(gift.id) || Bag::IsStacked(gift.id)) {
      changes[gift.id] += count;
    } else if (Bag::MayHold(gift.id)) {
      // Goods that don't stack take one entry per unit, so a gift of 3 needs 3 entries.
      entries += count;
    }
  }
  for (const auto& [id, change] : changes) {
    if (Purse::IsCurrency(id)) {
      if (change > 0 && std::cmp_greater(change, hero.purse.RoomFor(WealthType{id})))
        return Refusal::PurseFull;
      continue;
    }
    // A stack takes one entry whatever its size, so only its appearance or disappearance matters
    // below: 0 held and 3 gained gives +1, 5 held and 5 paid gives -1, and 5 held and 3 gained
    // gives 0.
    const std::int64_t held = hero.bag.Count(id), left = held + change;
    if (change > 0 && left > Bag::largestStack) return Refusal::StackFull;
    entries += (left > 0) - (held > 0);
  }
  // A bargain that needs no further entry passes even if the bag already holds more than its size.
  const bool fits = entries <= 0 || std::cmp_less_equal(hero.bag.Entries() + entries, hero.bag.size);
  return fits ? std::nullopt : std::optional(Refusal::BagFull);
}

// Puts the gift into the bag or the purse, which must have room for it.
void Add(Hero& hero, const ItemAmount& gift, Gains& gains) {
  if (Purse::IsCurrency(gift.id)) {
    gains.wealth.push_back(hero.purse.Add(WealthType{gift.id}, gift.count));
  } else if (Bag::IsStacked(gift.id)) {
    const int count = static_cast<int>(gift.count);
    hero.bag.AddToStack(gift.id, count);
    gains.stacks.push_back({static_cast<std::uint32_t>(gift.id), static_cast<std::uint16_t>(count)});
  } else {
    // The id is changed before the tables are asked, so the piece or book that is added belongs to
    // the hero's class.
    const std::int32_t id = hero.VariantOf(gift.id);
    for (std::uint64_t i = 0; i < gift.count; ++i) {
      if (equipmentTable->GetData(id)) gains.pieces.push_back(hero.bag.AddPiece(id));
      if (skillBookTable->GetData(id)) gains.books.push_back(hero.bag.AddBook(id));
    }
  }
}

// These points are counted on the hero himself and not in the purse. Each kind other than
// `StatPoint` counts as skill points, so call it with those two only. The record holds the gain
// and the new total.
CSPACKET_WEALTHINFO GivePoints(WorldService& world, WorldClient& client, WealthType kind,
                               std::uint32_t count) {
  Hero& hero = client.player->Leader();
  std::uint32_t& won = kind == WealthType::StatPoint ? hero.wonStatPoints : hero.wonSkillPoints;
  won += count;
  SendPoints(world, client);
  return {static_cast<std::uint32_t>(kind), count, won};
}

void AddAndNotify(WorldService& world, WorldClient& client, const ItemAmount& gift, Gains& gains) {
  // In the KW edition the id goes through `RewardInKw` before it is compared with points and
  // experience, which have ways of their own below.
  const WealthType currency{world.edition == e_Server_Mode::KW ? RewardInKw(gift.id) : gift.id};
  Hero& hero = client.player->Leader();
  if (currency == WealthType::StatPoint || currency == WealthType::SkillPoint) {
    gains.wealth.push_back(GivePoints(world, client, currency, static_cast<std::uint32_t>(gift.count)));
  } else if (currency == WealthType::EXP) {
    GiveExp(world, client, gift.count);
    gains.wealth.push_back({static_cast<std::uint32_t>(currency), gift.count, hero.totalExp});
  } else {
    Add(hero, gift, gains);
    if (Purse::IsCurrency(gift.id)) SendWealth(world, client, currency);
    if (Bag::IsStacked(gift.id)) SendItemCount(world, client, gift.id, static_cast<int>(gift.count));
  }
}

// Needs a price that `CanPay` has accepted, since it doesn't look at what the hero has.
void Take(WorldService& world, WorldClient& client, const ItemAmount& part) {
  if (Purse::IsCurrency(part.id)) {
    client.player->Leader().purse.Spend(WealthType{part.id}, part.count);
    SendWealth(world, client, WealthType{part.id});
  } else {
    ChangeItems(world, client, part.id, -static_cast<int>(part.count));
  }
}

// Gives each gift for which there is room, and mails the others.
Gains GiveOrMail(WorldService& world, Player& player, const std::vector<ItemAmount>& goods,
                 const auto& give) {
  // Each gift is checked after the earlier ones were added. With one free entry and two single
  // pieces, the first goes into the bag and the second into the mail. A gift is never split: 3
  // pieces for 2 free entries are mailed together.
  Gains gains;
  for (const ItemAmount& gift : goods) {
    if (WhyNoTrade(player.Leader(), {.goods = {gift}})) {
      gains.mailed.push_back(gift);
    } else {
      give(gift, gains);
    }
  }
  if (!gains.mailed.empty()) MailForLackOfRoom(world, player, gains.mailed);
  return gains;
}

} // namespace

std::optional<Refusal> WhyNoTrade(const Hero& hero, const Bargain& bargain) {
  // The order decides which reason the player sees: one who lacks both money and room learns that
  // he can't pay.
  if (!hero.AreSpare(bargain.spares)) return Refusal::ItemLocked;
  if (!CanPay(hero, bargain.price)) return Refusal::NotAffordable;
  return WhyNoRoom(hero, bargain);
}

std::optional<Gains> Trade(WorldService& world, WorldClient& client, const Bargain& bargain) {
  Hero& hero = client.player->Leader();
  if (WhyNoTrade(hero, bargain)) return std::nullopt;
  for (const std::uint64_t id : bargain.spares) {
    // A spare's id doesn't tell whether it is a piece or a book, so both maps are asked. Erasing a
    // missing key does nothing.
    hero.bag.pieces.erase(id);
    hero.bag.books.erase(id);
  }
  // The price goes first because `WhyNoRoom` has counted with the room it leaves. Goods added to a
  // full stack before its price is taken would exceed the limit for a moment.
  for (const ItemAmount& part : bargain.price) Take(world, client, part);
  Gains gains;
  gains.pieces = bargain.pieces;
  gains.books = bargain.books;
  for (const auto& piece : bargain.pieces) hero.bag.pieces[piece.uniqueID] = piece;
  for (const auto& book : bargain.books) hero.bag.books[book.nSkillBookIdx] = book;
  for (const ItemAmount& gift : bargain.goods) AddAndNotify(world, client, gift, gains);
  return gains;
}

std::optional<Gains> Trade(WorldService& world, WorldClient& client, const RequestPacket& request,
                           const Bargain& bargain) {
  // The other `Trade` checks again, but it returns no reason, so the refusal has to be found here.
  if (const auto refusal = WhyNoTrade(client.player->Leader(), bargain)) {
    world.Refuse(client, request, *refusal);
    return std::nullopt;
  }
  return Trade(world, client, bargain);
}

Gains Give(WorldService& world, WorldClient& client, const std::vector<ItemAmount>& goods) {
  return GiveOrMail(world, *client.player, goods,
                    [&](const ItemAmount& gift, Gains& gains) { AddAndNotify(world, client, gift, gains); });
}

Gains GiveSilently(WorldService& world, Player& player, const std::vector<ItemAmount>& goods) {
  return GiveOrMail(world, player, goods,
                    [&](const ItemAmount& gift, Gains& gains) { Add(player.Leader(), gift, gains); });
}

void SendUnlisted(WorldService& world, WorldClient& client, const Gains& gains) {
  // Currencies and stacks alone need no list, because `AddAndNotify` has reported them already.
  if (gains.pieces.empty() && gains.books.empty()) return;
  // The list of the bag clears which books are used and which pieces are tokens, so send those again, too.
  for (const auto send : {SendInventory, SendSkills, SendTokens}) send(world, client);
}

} // namespace practice
