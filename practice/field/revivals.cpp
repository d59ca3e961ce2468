// A dead hero rises where he lies for a price, or for nothing where the region begins.
#include "practice/field/zone.h"
#include "practice/shared_tables.h"
#include "practice/world/hero_load.h"
#include "protocol/field/combat.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr int notEnoughCrystals = 11002;

// The client, too, counts them anew in each scene.
struct PaidRevivals {
  std::int32_t count = 0;
};

bool Pay(WorldService& world, WorldGuest& guest) {
  std::int32_t& paid = guest.Of<PaidRevivals>().count;
  const TableDataRevival& price = RevivalPrice(paid);
  Purse& purse = guest.player->Leader().purse;
  if (!purse.Spend(WealthType{price.wealthID}, price.value)) return false;
  ++paid;
  SendWealth(world, guest, WealthType{price.wealthID});
  return true;
}

void Revive(WorldService& world, WorldGuest& guest, Place& place, const Request_HeroResurrection& request) {
  Zone zone(world, place);
  const auto hero = zone.HeroOf(guest);
  if (!hero || hero->Hp() > 0) return;
  const bool stays = request.resurrectionType == 1;
  if (stays && !Pay(world, guest)) return world.Refuse(guest, request, notEnoughCrystals);
  hero->SetHp(hero->MaxHp());
  Receive_HeroResurrection revival(FIELD_SM_HERO_RESURRECTION);
  revival.objectID = hero->objectId;
  revival.pos = hero->position;
  zone.TellWatchers(hero->objectId, revival);
  if (!stays) zone.Warp(guest, StartOf(place.region));
}

const WorldFeature revivals([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::FIELD_CM_HERO_RESURRECTION, Revive);
});

} // namespace

} // namespace practice
