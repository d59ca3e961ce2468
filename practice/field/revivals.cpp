// A dead hero can be revived on the spot for a price, or free of charge at the start of the region.
#include "practice/field/hero_attacks.h"
#include "practice/field/lost_exp.h"
#include "practice/shared_tables.h"
#include "practice/world/news.h"
#include "practice/world/trade.h"
#include "protocol/field/combat.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr int notEnoughCrystals = 11002;

// Revivals since the client entered the scene. The client counts them in the same way.
struct PaidRevivals {
  std::int32_t count = 0;
};

bool PayForRevival(WorldService& world, WorldGuest& guest) {
  std::int32_t& paid = guest.Of<PaidRevivals>().count;
  const TableDataRevival& price = RevivalPrice(paid);
  const Goods surcharge = PriceOfLostExp(world, guest.player->Leader());
  if (!Pay(world, guest, {Goods(price.wealthID, static_cast<std::uint64_t>(price.value) + surcharge.count)}))
    return false;
  ++paid;
  GiveBackLostExp(world, guest);
  return true;
}

void Revive(WorldService& world, WorldGuest& guest, Place& place, const Request_HeroResurrection& request) {
  Zone zone(world, place);
  const auto hero = zone.HeroOf(guest);
  if (!hero || hero->Hp() > 0) return;
  const bool stays = request.resurrectionType == 1;
  if (stays && !PayForRevival(world, guest)) return world.Refuse(guest, request, notEnoughCrystals);
  Rise(zone, hero->objectId);
  if (!stays) zone.Warp(guest, StartOf(place.region));
}

void Fall(WorldService& world, WorldGuest& guest) {
  if (guest.place->Kind() != PlaceKind::Field) return;
  Zone zone(world, *guest.place);
  const std::uint32_t id = guest.player->placing.objectId;
  if (const auto hit = Hurt(zone, id, {.damage = 1e8f, .ignoresDefence = true}))
    TellHits(zone, id, 0, {*hit});
}

const News fall("hero-falls", Fall);
const WorldFeature revivals([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::FIELD_CM_HERO_RESURRECTION, Revive);
});

} // namespace

void Rise(const Zone& zone, std::uint32_t heroId) {
  const auto hero = zone.Find<ZoneHero>(heroId);
  if (!hero) return;
  hero->SetHp(hero->MaxHp());
  Receive_HeroResurrection revival(FIELD_SM_HERO_RESURRECTION);
  revival.objectID = heroId;
  revival.pos = hero->position;
  zone.TellWatchers(heroId, revival);
}

} // namespace practice
