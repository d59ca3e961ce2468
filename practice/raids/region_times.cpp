// Regions in which heroes can only stay for a limited time. When it is up, the hero is sent back to town.
#include "practice/field/monsters.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/world/travel/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"

namespace practice {

namespace {

const std::map<E_FIELDSCENE_SUBTYPE, double> limits{{E_FIELDSCENE_SUBTYPE::CASTLE, 7200},
                                                    {E_FIELDSCENE_SUBTYPE::BOSS_EVENT, 290},
                                                    {E_FIELDSCENE_SUBTYPE::SEVER_BATTLE, 590}};

// Starts the hero's time, or continues it after a lost connection. If a crash has interrupted a visit that
// the player has paid for, he gets the rest of its time.
void Begin(WorldService& world, WorldClient& client) {
  const auto limit = limits.find(E_FIELDSCENE_SUBTYPE{client.place->Scene().subSceneType});
  if (limit == limits.end()) return;
  const std::int32_t region = client.place->region;
  const std::uint64_t number = client.player->whereabouts->visit;
  LimitedVisit& visit = client.player->Of<LimitedVisit>();
  const bool isPaid = regionTable.Row(region).max_daily_entercnt > 0;
  const bool goesOn = visit.region == region && visit.left > 0 && (isPaid || visit.number == number);
  if (!goesOn) {
    visit = {.region = region, .left = limit->second};
    // Don't let the player wait for the bosses that he has killed on his last visit.
    const bool isAlone = std::ranges::distance(world.ClientsIn(*client.place)) == 1;
    Zone zone(world, *client.place);
    if (isAlone && limit->first == E_FIELDSCENE_SUBTYPE::BOSS_EVENT) RenewMonsters(zone);
  }
  visit.number = number;
  ReceiveHeroRegionTimerInfo timer(WorldMap_SM_Protocol::SM_HERO_REGION_TIMER_INFO);
  timer.remainTime = static_cast<std::uint32_t>(visit.left);
  world.Send(client, timer);
}

void CountDown(WorldService& world, WorldClient& client, double seconds) {
  LimitedVisit& visit = client.player->Of<LimitedVisit>();
  if (!client.place || client.place->region != visit.region || visit.left <= 0) return;
  if (RaidIn(*client.place)) return; // the raid's run counts the time (runs.cpp)
  if ((visit.left -= seconds) <= 0) SendRegionWarp(world, client, townRegion, StartOf(townRegion));
}

const WorldFeature regionTimes([](WorldService& world) {
  world.OnEntry(Begin);
  world.OnUpdate(CountDown);
});

} // namespace

float VisitBonus(Place& place) {
  constexpr float bonus = 15'000;
  const bool isLimited = regionTable.Row(place.region).max_daily_entercnt > 0 || IsGuildRaid(place.region);
  return isLimited && !RaidIn(place) ? bonus : 0;
}

} // namespace practice
