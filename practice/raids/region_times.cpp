// Some regions may only be visited for a while. Whoever stays to the end is taken back to town.
#include "practice/world/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"

namespace practice {

namespace {

const std::map<E_FIELDSCENE_SUBTYPE, double> limits{{E_FIELDSCENE_SUBTYPE::CASTLE, 1800},
                                                    {E_FIELDSCENE_SUBTYPE::BOSS_EVENT, 290},
                                                    {E_FIELDSCENE_SUBTYPE::SEVER_BATTLE, 590}};

// None in a region without a limit. Each scene has a connection of its own.
struct TimedVisit {
  std::optional<double> left;
};

void Begin(WorldService& world, WorldGuest& guest) {
  const auto limit = limits.find(E_FIELDSCENE_SUBTYPE{guest.place->Scene().subSceneType});
  if (limit == limits.end()) return;
  auto& left = guest.Of<TimedVisit>().left;
  if (!left) left = limit->second;
  ReceiveHeroRegionTimerInfo timer(WorldMap_SM_Protocol::SM_HERO_REGION_TIMER_INFO);
  timer.remainTime = static_cast<std::uint32_t>(*left);
  world.Send(guest, timer);
}

void LetTimePass(WorldService& world, WorldGuest& guest, double seconds) {
  auto& left = guest.Of<TimedVisit>().left;
  if (!left || !guest.place || (*left -= seconds) > 0) return;
  left.reset();
  SendRegionWarp(world, guest, townRegion, StartOf(townRegion));
}

const WorldFeature regionTimes([](WorldService& world) {
  world.OnEntry(Begin);
  world.OnUpdate(LetTimePass);
});

} // namespace

} // namespace practice
