// Regions in which heroes can only stay for a limited time. When it is up, the hero is sent back to town.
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

// End of the hero's time in each castle, in seconds since 1970.
struct CastleTimes {
  std::map<std::int32_t, std::uint64_t> ends;
};

// Returns the time that the hero can stay in the region. If he leaves a castle and comes back, he only has
// the rest of his time, because castles are always open. But each visit lasts at least an hour.
double SecondsLeft(const WorldService& world, const WorldClient& client, E_FIELDSCENE_SUBTYPE kind) {
  constexpr std::uint64_t shortest = 3600;
  const double limit = limits.at(kind);
  if (kind != E_FIELDSCENE_SUBTYPE::CASTLE) return limit;
  std::uint64_t& end = client.player->Of<CastleTimes>().ends[client.place->region];
  const std::uint64_t now = world.SecondsSince1970();
  if (end < now + shortest) end = now + static_cast<std::uint64_t>(limit);
  return static_cast<double>(end - now);
}

// Time that the hero can still stay in the scene, or `nullopt` in a region without a limit. Each scene has a
// connection of its own, with which this state ends.
struct TimedVisit {
  std::optional<double> left;
};

void Begin(WorldService& world, WorldClient& client) {
  const auto limit = limits.find(E_FIELDSCENE_SUBTYPE{client.place->Scene().subSceneType});
  if (limit == limits.end()) return;
  auto& left = client.Of<TimedVisit>().left;
  if (!left) left = SecondsLeft(world, client, limit->first);
  ReceiveHeroRegionTimerInfo timer(WorldMap_SM_Protocol::SM_HERO_REGION_TIMER_INFO);
  timer.remainTime = static_cast<std::uint32_t>(*left);
  world.Send(client, timer);
}

void CountDown(WorldService& world, WorldClient& client, double seconds) {
  auto& left = client.Of<TimedVisit>().left;
  if (!left || !client.place || (*left -= seconds) > 0) return;
  left.reset();
  SendRegionWarp(world, client, townRegion, StartOf(townRegion));
}

const WorldFeature regionTimes([](WorldService& world) {
  world.OnEntry(Begin);
  world.OnUpdate(CountDown);
});

} // namespace

} // namespace practice
