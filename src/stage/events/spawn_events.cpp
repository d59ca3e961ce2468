/*
 * Runs the events that fill an area with monsters, announce waves or set up seal stones. In the
 * group events, a routine places monsters from markers, releases them together and lowers
 * isShowEvent; each death then reduces monsterCount until NextStage hands over. The regenerating
 * variant feeds the same placing routine from a queue that deaths refill. monsterCount must
 * include monsters that are still to come, or the event would end too early.
 */
#include "stage/events/spawn_events.h"

#include "combat/fight_director.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/stage_hero.h"
#include "combat/units/hit_colliders.h"
#include "core/helpers/log_mgr.h"
#include "stage/events/stage_teacher.h"
#include "stage/run/spawn_markers.h"
#include "stage/run/stage_manager.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/stage_popups.h"

COMPONENT(Event_Stage_Spawn);
COMPONENT(Event_Stage_Regen_Spawn);
COMPONENT(Event_Stage_Wave);
COMPONENT(Event_Stage_SealStone_Spawn);

namespace {

// Swaps the plain throw area for the tutorial's. A reused monster may already have the new one, so
// it is left as it is. throwHitArea must follow the swap, because the old component is removed.
void UseTutorialThrowArea(MonsterController& monster) {
  const auto holder = monster.Object().Find("ThrowHit");
  if (!holder || holder->Get<ThrowHitArea_Tutorial>()) return;
  if (const auto plain = holder->GetBelow<ThrowHitArea>(true)) plain->Remove();
  monster.throwHitArea = holder->Add<ThrowHitArea_Tutorial>();
}

} // namespace

void MonsterGroupEvent::Describe(Kind<MonsterGroupEvent>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("SpawnGroup", &MonsterGroupEvent::SpawnGroup);
  kind.Member("waitTime", &MonsterGroupEvent::waitTime);
}

void MonsterGroupEvent::ActivateEvent() {
  StageManager::instance->isShowEvent = true;
  StartRoutine(_SpawnMonster());
}

Routine MonsterGroupEvent::_SpawnMonster() {
  co_await Seconds(waitTime);
  SetMonsterCount();
  // The tutorial runs this routine again when a lesson is repeated, so the monsters of the round
  // before must go.
  waitingMonsters.clear();
  co_await PlaceBatch(spawnInfos);
}

// Takes the markers by value, because the routine pauses between monsters while the event's own
// list may change.
Routine MonsterGroupEvent::PlaceBatch(SpawnMarkers markers) {
  for (const auto& marker : markers) {
    co_await Seconds(marker->waitTime);
    const SceneObject& place = PlaceFor(*marker);
    const auto monster = PlaceMonster(marker->monsterIndex, place.Position(), place.Rotation());
    if (!monster) {
      GiveUp(*marker);
      continue;
    }
    waitingMonsters.push_back(monster);
    if (StageTeacher::instance) UseTutorialThrowArea(*monster);
  }
  co_await LetLoose();
  // Reset this before handing over, because the next event may set it again.
  StageManager::instance->isShowEvent = false;
  // If no monster could be placed, or they have died already, no further death would end the
  // event, so it ends here.
  if (monsterCount < 1) NextStage();
}

const SceneObject& MonsterGroupEvent::PlaceFor(const Spawn_Info& marker) {
  return marker.Object();
}

Routine MonsterGroupEvent::LetLoose() {
  ActivateMonsters(waitingMonsters);
  co_return;
}

// Raises the count by the monsters actually placed, so the event also waits for the summoned ones.
// The call below covers the whole list, including monsters that were released before.
void MonsterGroupEvent::_SummonSpawnMonster(std::int32_t index, int count, MonsterController& con) {
  for (const auto& monster : PlaceSummoned(index, count, con)) {
    waitingMonsters.push_back(monster);
    ++monsterCount;
  }
  ActivateMonsters(waitingMonsters);
}

void Event_Stage_Spawn::CheckFinishEvent(Ref<SceneObject>) {
  if (--monsterCount <= 0) NextStage();
}

void Event_Stage_Spawn::NextStage() {
  if (HandOver() && StageTeacher::Running()) StageTeacher::instance->AttackAreaDataReset();
}

// Queues one monster of each marker that has any left, then looks for refills until
// DeactivateEvent hides the object.
Routine Event_Stage_Regen_Spawn::_SpawnMonster() {
  co_await Seconds(waitTime);
  SetMonsterCount();
  for (const auto& marker : regenInfos) Enqueue(*marker);
  // With nothing to place, the count is 0. The empty batch still lowers isShowEvent and hands
  // over, which also ends the loop below.
  if (spawnInfos.empty()) co_await PlaceBatch({});
  while (Object().Shown()) {
    if (spawnInfos.empty() || CommonMethod::GetMonsterPause()) {
      co_await Seconds(1);
      continue;
    }
    LogMgr::Log(LogEnum::Default, "_SpawnMonster spawnInfoCount Before For Start : {0}", spawnInfos.size());
    // Empties the queue before placing. Markers that deaths add meanwhile then wait for the next
    // batch.
    co_await PlaceBatch(std::exchange(spawnInfos, {}));
  }
}

// Counts the whole supply, not just the first batch. Markers with 3 and 2 give 5, although two
// monsters come at first.
void Event_Stage_Regen_Spawn::SetMonsterCount() {
  for (const auto& marker : regenInfos) monsterCount += std::max(marker->regen_count, 0);
  LogMgr::Log(LogEnum::Default, "Total Monster Count : {0}", monsterCount);
}

bool Event_Stage_Regen_Spawn::Enqueue(Spawn_Info& marker) {
  if (marker.regen_count < 1) return false;
  --marker.regen_count;
  spawnInfos.emplace_back(marker);
  return true;
}

// Removes the failed monster and the rest of the marker's supply. A marker that began with 3 has 2
// left after Enqueue, so 1 + 2 = 3 go, and the count can still reach 0.
void Event_Stage_Regen_Spawn::GiveUp(Spawn_Info& marker) {
  monsterCount -= 1 + std::exchange(marker.regen_count, 0);
}

// Prefers a spawn area, then the next position of the group, then the marker itself. The list of
// positions is fetched again once it is used up.
const SceneObject& Event_Stage_Regen_Spawn::PlaceFor(const Spawn_Info& marker) {
  const auto areas = Object().GetBelow<SpawnAreaManager>();
  if (const auto place = areas ? areas->GetPosition() : nullptr) return *place;
  const auto groups = Object().GetBelow<SpawnPosition>();
  if (places.empty() && groups) places = groups->GetPositions();
  if (places.empty()) return marker.Object();
  const auto place = places.front();
  places.erase(places.begin());
  return place ? *place : marker.Object();
}

void Event_Stage_Regen_Spawn::CheckFinishEvent(Ref<SceneObject> gameObject) {
  // The count goes down inside this log call, so the line cannot be removed on its own.
  LogMgr::Log(LogEnum::Default, "CheckFinishEvent MonsterCount : {0}", --monsterCount);
  const auto unit = gameObject ? gameObject->Get<UnitData>() : nullptr;
  for (const auto& marker : regenInfos) {
    // The first marker of the same row with supply left sends a replacement. That monster is
    // already in the count, so the event cannot be over yet.
    if (unit && marker->monsterIndex == unit->spawn_index && Enqueue(*marker))
      return LogMgr::Log(LogEnum::Default, "CheckFinishEvent Return");
  }
  if (monsterCount > 0) return;
  LogMgr::Log(LogEnum::Default, "CheckFinishEvent NextStage");
  NextStage();
}

void Event_Stage_Regen_Spawn::_SummonSpawnMonster(std::int32_t index, int count, MonsterController& con) {
  if (!TableManager::instance->tableDataStageMonsters.GetData(index))
    LogMgr::Log(LogEnum::Default, "!!!!!! {}", index);
  MonsterGroupEvent::_SummonSpawnMonster(index, count, con);
}

void Event_Stage_Wave::Describe(Kind<Event_Stage_Wave>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("wave_num", &Event_Stage_Wave::wave_num);
  kind.Member("wave_start", &Event_Stage_Wave::wave_start);
  kind.Member("title", &Event_Stage_Wave::title);
  // CallLater asks for this name, so the two must stay the same.
  kind.Operation("Activate", &Event_Stage_Wave::Activate);
}

// Monsters stay paused until HandOver calls DeactivateEvent. The first kind of wave shows its
// title for 1 second, the other a countdown of 5.
void Event_Stage_Wave::ActivateEvent() {
  CommonMethod::MonsterPause(true);
  if (wave_start) {
    CommonMethod::CreateEventOpenPopupStageStart(Text("IDS_Wave_Number", std::to_string(wave_num)),
                                                 Text(title));
  } else {
    ShowTooltipText("IDS_Wave_Countdown");
  }
  CallLater("Activate", wave_start ? 1 : 5);
}

void Event_Stage_Wave::Activate() {
  const auto hero = OfStageHero<UnitController>();
  // the player is still being asked whether to continue
  if (hero && hero->IsDie) return CallLater("Activate", 1);
  HandOver();
}

// Lifts the pause before the next event starts, so a wave that follows directly can pause them
// again. Unlike the base version, it does not hide the object.
void Event_Stage_Wave::DeactivateEvent() {
  CommonMethod::MonsterPause(false);
}

void Event_Stage_SealStone_Spawn::Describe(Kind<Event_Stage_SealStone_Spawn>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("SealStoneGruop", &Event_Stage_SealStone_Spawn::SealStoneGruop);
  kind.Member("waitTime", &Event_Stage_SealStone_Spawn::waitTime);
}

void Event_Stage_SealStone_Spawn::OnCreate() {
  instance = *this;
  sealStoneInfos = MarkersOf(SealStoneGruop);
}

void Event_Stage_SealStone_Spawn::ActivateEvent() {
  StageManager::instance->isShowEvent = true;
  StartRoutine(SpawnMonster());
}

// With an empty stage table, the marker's index serves directly as the monster's id and -1 stands
// in for the row. Otherwise the row supplies the id, and a marker whose row is unknown places
// nothing.
Routine Event_Stage_SealStone_Spawn::SpawnMonster() {
  co_await Seconds(waitTime);
  for (const auto& marker : sealStoneInfos) {
    co_await Seconds(marker->waitTime);
    const SceneObject& place = marker->Object();
    const auto& table = TableManager::instance->tableDataStageMonsters;
    if (table.GetCount() == 0) {
      SpawnManager::instance->FetchSealStone(marker->monsterIndex, place.Position(), place.Rotation(), -1);
    } else if (const auto* row = table.GetData(marker->monsterIndex)) {
      SpawnManager::instance->FetchSealStone(row->monster_id, place.Position(), place.Rotation(),
                                             marker->monsterIndex);
    }
  }
  // Must come before the event finishes, since an event that follows may raise it again.
  StageManager::instance->isShowEvent = false;
  CheckFinishEvent({});
}
