// Measures the panels of the fight against a dungeon's boss.
#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "managers.h"
#include "object_count.h"
#include "ui/hub/support_manager.h"
#include "world/dungeon/ui_dungeon_manager.h"

namespace {

// A tenth of a second, in which each of four heroes strikes the boss. No object may be made for it.
void StrikeBoss(benchmark::State& state) {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  MakeManagers();
  const auto window = LoadTemplate("Prefabs/OutGame/OutGameEtc/RaidDungeonManager")
                          ->CopyUnder(SupportManager::instance->Object())
                          ->Get<UI_DungeonManager>();
  constexpr int heroes = 4, shield = 1'000'000;
  for (int hero = 0; hero < heroes; ++hero) window->InitContribution(hero, hero);
  window->SwitchShieldGauge();
  RunFrame(0.1);
  const std::size_t objects = CountObjects({window->Object()});
  for (std::uint32_t blows = 0; auto _ : state) {
    for (int hero = 0; hero < heroes; ++hero) {
      window->SetContribution(hero, ++blows * 10);
      window->SetUI_ShieldHp(shield - static_cast<int>(blows % shield), shield);
    }
    RunFrame(0.1);
  }
  if (CountObjects({window->Object()}) != objects) state.SkipWithError("objects were made");
  Lifecycle::EndAll();
}
BENCHMARK(StrikeBoss)->Unit(benchmark::kMicrosecond);

} // namespace
