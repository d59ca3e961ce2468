#include <benchmark/benchmark.h>

#include <chrono>

#include "allocations.h"
#include "app/showrooms/training_team.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/physics/collider.h"
#include "engine/physics/layer_table.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "object_count.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/stats/team_statuses.h"

namespace {

constexpr double frameSeconds = 1.0 / 60;
constexpr int endlessHealth = 1'000'000'000;

Vec3 OnCircle(int place, int places, float radius) {
  return FromEuler(up * (360.0f * static_cast<float>(place) / static_cast<float>(places))) * forward * radius;
}

void OpenField() {
  SetAssetFolders({"assets"});
  LoadLayerTable();
  SeedRandom(1);
  NewObject("GameOption").Add<GameOption>().isActionCamera = false;
  for (const auto* path : {"DontDestroy/TableManager", "DontDestroy/EventSystem", "InGame/EffectManager"})
    LoadTemplate(fmt::format("Prefabs/{}", path))->Copy();
  NewObject("Ground").Add<MapSurface>().size = {60, 0, 60};
}

void CloseField() {
  Lifecycle::EndAll();
  PlayedStage::type = E_StageEventType::NONE;
}

void Play(double seconds) {
  for (double played = 0; played < seconds; played += frameSeconds) RunFrame(frameSeconds);
}

// Two players' teams of all four classes.
void FieldEightHeroes() {
  using enum E_CHARACTER;
  const TrainingTeam lineUp{{LONG_SWARD, Macho, BOW, SORCERER}};
  lineUp.Create().Object().DestroyNow();
  for (const auto& hero : FindAllInScene<PlayerUnitController2>(true)) hero->Object().DestroyNow();
  for (const E_CHARACTER heroClass : lineUp.heroes)
    TeamStatuses::instance().InitTeamPlayerStatus(static_cast<int>(heroClass), lineUp.Record(heroClass),
                                                  "Friend", false, 0);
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

// 8 heroes on auto fight 40 monsters that chase them, and nobody dies. A frame must take less than 2 ms, and
// makes no objects once the pools are filled.
void BattleFrame(benchmark::State& state) {
  OpenField();
  FieldEightHeroes();
  auto& spawns = NewObject("Spawns").Add<SpawnManager>();
  for (int place = 0; place < 40; ++place)
    spawns.Spawn(1 + place % 4, OnCircle(place, 40, 9), noRotation)
        ->unitData->SetUnitHP(endlessHealth, endlessHealth);
  Play(480); // long enough to use the rarest skills, so that the pools hold their objects

  const std::size_t objects = CountObjects(SceneRoots());
  const std::int64_t allocations = Allocations();
  for (auto _ : state) RunFrame(frameSeconds);
  state.counters["allocations"] = {static_cast<double>(Allocations() - allocations),
                                   benchmark::Counter::kAvgIterations};
  state.counters["new_objects"] =
      static_cast<double>(CountObjects(SceneRoots())) - static_cast<double>(objects);
  CloseField();
}
BENCHMARK(BattleFrame)->Iterations(1200)->Unit(benchmark::kMillisecond);

// An archer with skills of the third grade, and 40 monsters close together ahead of him.
PlayerUnitController2& FieldArcherAndPack() {
  OpenField();
  CharacterManager& team = TrainingTeam{.heroes = {E_CHARACTER::BOW}, .skillGrade = 3}.Create();
  RunFrame(frameSeconds);
  team.ActiveCharacter();
  auto& archer = *team.GetCurrentCharacter()->Get<PlayerUnitController2>();
  archer.SetControll(false);
  archer.unitData->SetUnitHP(endlessHealth, endlessHealth);
  Play(1);
  auto& spawns = NewObject("Spawns").Add<SpawnManager>();
  for (int place = 0; place < 40; ++place)
    spawns.Spawn(1, forward * 5.0f + OnCircle(place, 13, 1 + static_cast<float>(place / 13)), noRotation)
        ->unitData->SetUnitHP(endlessHealth, endlessHealth);
  Play(0.2);
  return archer;
}

// Lets the hero use the skill in that slot, even if he is still doing something else.
void Cast(PlayerUnitController2& hero, int slot) {
  hero.stateMgr->SetStateForce(E_PC_State::IDLE);
  hero.BtnEventSkill(slot);
}

// The longest frame in which explosion arrows burst, and burst a second time, must take less than 16 ms.
void ExplosionArrowIntoPack(benchmark::State& state) {
  constexpr int explosionArrow = 1, frames = 240;
  for (auto _ : state) {
    Cast(FieldArcherAndPack(), explosionArrow);
    std::chrono::duration<double> longest{};
    for (int frame = 0; frame < frames; ++frame) {
      const auto start = std::chrono::steady_clock::now();
      RunFrame(frameSeconds);
      longest = std::max<std::chrono::duration<double>>(longest, std::chrono::steady_clock::now() - start);
    }
    state.SetIterationTime(longest.count());
    CloseField();
  }
}
BENCHMARK(ExplosionArrowIntoPack)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

// Two turrets and a rain of arrows are used for a minute to fill the pools. A second minute then makes no
// objects.
void TurretsAndRain(benchmark::State& state) {
  constexpr int rain = 0, catapult = 4, roundsAMinute = 5;
  PlayerUnitController2& archer = FieldArcherAndPack();
  const auto playMinute = [&] {
    for (int round = 0; round < roundsAMinute; ++round) {
      for (const int slot : {catapult, catapult, rain, rain}) {
        Cast(archer, slot);
        Play(3);
      }
    }
  };
  playMinute();
  const std::size_t objects = CountObjects(SceneRoots());
  for (auto _ : state) playMinute();
  state.counters["new_objects"] =
      static_cast<double>(CountObjects(SceneRoots())) - static_cast<double>(objects);
  CloseField();
}
BENCHMARK(TurretsAndRain)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
