#include "world/travel/boss_visit.h"

#include "core/helpers/ui_server_time.h"
#include "engine/base/game_time.h"
#include "engine/host/store.h"
#include "player/records_of.h"
#include "player/seen_numbers.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/monsters/monster_of_spawn.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"

namespace {

constexpr std::int32_t bossType = 1; // a value of monsterType

struct Visit {
  std::int32_t region = 0; // 0: none
  std::int32_t monster = 0;
  double until = 0; // by RealTime()
  bool isVisitor = false; // the server says when the boss has gone; false after a restart
};

// The boss for whom the hero waits. The device stores it, so that the hero also waits after a restart.
class AwaitedBoss {
 public:
  AwaitedBoss() {
    const auto stored = Stored().Get(); // region, monster, last minute
    if (stored.size() == 3 && stored[2] > Minute())
      visit = {stored[0], stored[1], RealTime() + (stored[2] - Minute()) * 60};
  }
  const Visit& Get() const { return visit; }
  void Set(const Visit& next) {
    if (next.region == 0 && visit.region == 0) return;
    visit = next;
    const auto minutes = static_cast<std::int32_t>((next.until - RealTime()) / 60);
    Stored().Set(next.region == 0 ? std::vector<std::int32_t>()
                                  : std::vector{next.region, next.monster, Minute() + minutes});
  }

 private:
  static SeenNumbers Stored() { return {"awaitedBoss", KeyOwner::Hero}; }
  static std::int32_t Minute() {
    return static_cast<std::int32_t>(UI_ServerTime::ServerNow().time_since_epoch() / std::chrono::minutes(1));
  }

  Visit visit;
};

// Returns true if the hero sees the boss alive.
bool IsHere(std::int32_t boss) {
  const auto field = WorldMap_FieldManager::instance;
  const auto monsters = field ? field->GetMonsterManager() : nullptr;
  return monsters && monsters->GetMonster([&](const Ref<SceneObject>& object) {
    return MonsterIdOfSpawn(static_cast<std::int32_t>(object->Get<WorldMap_Monster_Controller>()->zenID)) ==
           boss;
  });
}

// Returns the portal to the field that the boss visits, or null.
const TableDataPortal* WayTo(const TableDataRandomBossRegion& visit) {
  const TableManager& tables = *TableManager::instance;
  const auto* wayPoint = tables.tableDataWayPoint.GetData(visit.wp_id);
  return wayPoint ? tables.tableDataPortal.GetData(wayPoint->world_potal_id) : nullptr;
}

// The hero waits where that portal leads, until some minutes after the boss is due.
void Await(std::int32_t monster, const TableDataPortal* way, double secondsUntilDue, bool isVisitor) {
  constexpr double secondsAfterwards = 300;
  if (way)
    ThisHero().Of<AwaitedBoss>().Set(
        {way->arrival_region, monster, RealTime() + secondsUntilDue + secondsAfterwards, isVisitor});
}

} // namespace

void WaitForBoss(std::int32_t boss) {
  const auto* visit = TableManager::instance->tableDataRandomBossRegion.GetData(boss);
  // The boss is announced that many minutes in advance, so it comes at the latest then.
  if (visit) Await(visit->boss_id, WayTo(*visit), visit->noticetime * 60, true);
}

void WaitForBossAt(std::int32_t mapPoint) {
  constexpr double secondsOfWalk = 300;
  StopWaitingForBoss();
  const TableManager& tables = *TableManager::instance;
  const auto* lair = tables.tableDataBaseMapObject.GetDataTwoKey(mapPoint);
  const auto* monster = lair ? tables.tableDataWorldMonster.GetData(lair->monster_id) : nullptr;
  if (monster && monster->monsterType == bossType)
    Await(lair->monster_id, tables.tableDataPortal.GetData(lair->world_potal_id), secondsOfWalk, false);
}

void StopWaitingForBoss() {
  ThisHero().Of<AwaitedBoss>().Set({});
}

void StopWaitingForBoss(std::int32_t monster) {
  if (ThisHero().Of<AwaitedBoss>().Get().monster == monster) StopWaitingForBoss();
}

void NoteGoneVisitor() {
  Visit visit = ThisHero().Of<AwaitedBoss>().Get();
  if (!visit.isVisitor) return;
  visit.until = RealTime();
  ThisHero().Of<AwaitedBoss>().Set(visit);
}

bool ComesToThisField(std::int32_t boss) {
  const auto* visit = TableManager::instance->tableDataRandomBossRegion.GetData(boss);
  const auto* way = visit ? WayTo(*visit) : nullptr;
  return way && way->arrival_region == Store().GetInt("RegionCode");
}

bool IsWaitingForBoss() {
  const Visit& boss = ThisHero().Of<AwaitedBoss>().Get();
  return boss.region != 0 && boss.region == Store().GetInt("RegionCode") &&
         (RealTime() < boss.until || IsHere(boss.monster));
}
