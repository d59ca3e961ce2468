#include <benchmark/benchmark.h>

#include "allocations.h"
#include "app/showrooms/training_team.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/team/character_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/physics/collider.h"
#include "engine/physics/layer_table.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "player/account/user_info.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/spawn_manager.h"

namespace {

constexpr double frameSeconds = 1.0 / 60;
constexpr int endlessHealth = 1'000'000'000;

Vec3 OnCircle(int place, int places, float radius) {
  return FromEuler(up * (360.0f * static_cast<float>(place) / static_cast<float>(places))) * forward * radius;
}

// Two players' teams of all four classes.
void FieldEightHeroes() {
  using enum E_CHARACTER;
  const TrainingTeam lineUp{{LONG_SWARD, Macho, BOW, SORCERER}};
  lineUp.Create().Object().DestroyNow();
  for (const auto& hero : FindAllInScene<PlayerUnitController2>(true)) hero->Object().DestroyNow();
  for (const E_CHARACTER heroClass : lineUp.heroes)
    UserInfo::instance().singleDungeon->InitTeamPlayerStatus(static_cast<int>(heroClass),
                                                             lineUp.Record(heroClass), "Friend", false, 0);
  const auto& team = NewObject("CharacterManager").Add<CharacterManager>();
  RunFrame(frameSeconds);

  for (int place = 0; const auto& [key, object] : CharacterManager::dic_characters) {
    auto& hero = *object->Get<PlayerUnitController2>();
    object->SetPosition(OnCircle(place++, 8, 4));
    object->SetActive(true);
    hero.isAutoChar = key != team.current_character;
    hero.unitData->SetUnitHP(endlessHealth, endlessHealth);
    hero.SetControll(true);
  }
}

std::size_t CountObjects(const std::vector<Ref<SceneObject>>& objects) {
  std::size_t count = objects.size();
  for (const auto& object : objects) count += CountObjects(object->Children());
  return count;
}

// 8 heroes on auto and 40 monsters who chase them, none of whom dies. A frame has to stay below 2 ms, and
// makes no objects once the pools are warm.
void BattleFrame(benchmark::State& state) {
  SetAssetFolders({"assets"});
  LoadLayerTable();
  SeedRandom(1);
  NewObject("GameOption").Add<GameOption>().isActionCamera = false;
  for (const auto* path : {"DontDestroy/TableManager", "DontDestroy/EventSystem", "InGame/EffectManager"})
    LoadTemplate(fmt::format("Prefabs/{}", path))->Copy();
  NewObject("Ground").Add<MapSurface>().size = {60, 0, 60};
  FieldEightHeroes();
  auto& spawns = NewObject("Spawns").Add<SpawnManager>();
  for (int place = 0; place < 40; ++place)
    spawns.Spawn(1 + place % 4, OnCircle(place, 40, 9), noRotation)
        ->unitData->SetUnitHP(endlessHealth, endlessHealth);
  for (int frame = 0; frame < 1800; ++frame) RunFrame(frameSeconds);

  const std::size_t objects = CountObjects(SceneRoots());
  const std::int64_t allocations = Allocations();
  for (auto _ : state) RunFrame(frameSeconds);
  state.counters["allocations"] = {static_cast<double>(Allocations() - allocations),
                                   benchmark::Counter::kAvgIterations};
  state.counters["new_objects"] =
      static_cast<double>(CountObjects(SceneRoots())) - static_cast<double>(objects);
  Lifecycle::EndAll();
  Main::stageType = E_StageEventType::NONE;
}
BENCHMARK(BattleFrame)->Iterations(1200)->Unit(benchmark::kMillisecond);

} // namespace
