// A dead hero can be revived on the spot for a price, or free of charge at the start of the region.
#include "practice/field/buffs.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/lost_exp.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/trade.h"
#include "practice/world/travel/free_spot.h"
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

bool PayForRevival(WorldService& world, WorldClient& client) {
  std::int32_t& paid = client.Of<PaidRevivals>().count;
  const TableDataRevival& price = RevivalPrice(paid);
  const ItemAmount surcharge = PriceOfLostExp(world, client.player->Leader());
  const ItemAmount sum(price.wealthID, static_cast<std::uint64_t>(price.value) + surcharge.count);
  if (!Trade(world, client, {.price = {sum}})) return false;
  ++paid;
  GiveBackLostExp(world, client);
  return true;
}

void Revive(WorldService& world, WorldClient& client, Place& place, const Request_HeroResurrection& request) {
  Zone zone(world, place);
  const auto hero = zone.HeroOf(client);
  if (!hero) return;
  // If the hero lives, his client has missed the message about his revival. Send it again, free of charge.
  const bool isDead = hero->Hp() == 0;
  const bool stays = request.resurrectionType == 1;
  if (isDead && stays && !PayForRevival(world, client))
    return world.Refuse(client, request, notEnoughCrystals);
  Rise(zone, hero->objectId);
  // Gives the player time to act: the monster that killed his hero is often still beside him.
  if (isDead && stays) GiveBuff(zone, hero->objectId, {.id = invincibleBuff, .seconds = 5});
  if (!stays) zone.Warp(client, FreeSpot(world, *client.player, place.region, StartOf(place.region)));
}

void Fall(WorldService& world, WorldClient& client) {
  if (client.place->Kind() != PlaceKind::Field) return;
  Zone zone(world, *client.place);
  const std::uint32_t id = client.player->location.objectId;
  if (const auto hit = ApplyDamage(zone, id, {.damage = 1e8f, .ignoresDefence = true}))
    SendHits(zone, id, 0, {*hit});
}

const DebugCommand fall("hero-falls", Fall);
const WorldFeature revivals([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::FIELD_CM_HERO_RESURRECTION, Revive);
});

} // namespace

void Rise(const Zone& zone, std::uint32_t heroId) {
  const auto hero = zone.Find<ZoneHero>(heroId);
  if (!hero) return;
  if (hero->Hp() == 0) hero->SetHp(hero->MaxHp());
  Receive_HeroResurrection revival(FIELD_SM_HERO_RESURRECTION);
  revival.objectID = heroId;
  revival.pos = hero->position;
  zone.SendToWatchers(heroId, revival);
}

} // namespace practice
