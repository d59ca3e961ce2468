#include "world/travel/boss_visit.h"

#include "engine/base/game_time.h"
#include "engine/host/store.h"
#include "player/records_of.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"

namespace {

struct AwaitedBoss {
  std::int32_t region = 0; // 0: none
  double until = 0; // by RealTime()
};

} // namespace

void WaitForBoss(std::int32_t boss) {
  constexpr double secondsAfterwards = 300;
  const TableManager& tables = *TableManager::instance;
  const auto* visit = tables.tableDataRandomBossRegion.GetData(boss);
  const auto* wayPoint = visit ? tables.tableDataWayPoint.GetData(visit->wp_id) : nullptr;
  const auto* portal = wayPoint ? tables.tableDataPortal.GetData(wayPoint->world_potal_id) : nullptr;
  if (!portal) return;
  // The boss is announced that many minutes in advance, so it comes at the latest then.
  ThisHero().Of<AwaitedBoss>() = {portal->arrival_region,
                                  RealTime() + visit->noticetime * 60 + secondsAfterwards};
}

void StopWaitingForBoss() {
  ThisHero().Of<AwaitedBoss>() = {};
}

bool IsWaitingForBoss() {
  const AwaitedBoss& boss = ThisHero().Of<AwaitedBoss>();
  return boss.region != 0 && boss.region == Store().GetInt("RegionCode") && RealTime() < boss.until;
}
