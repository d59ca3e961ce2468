#include <benchmark/benchmark.h>

#include "engine/scene/assets.h"
#include "world/maps/ui_world_mini_map.h"

namespace {

constexpr int icons = 300;
constexpr int passesInTenMinutes = 1200;

// Moves all units and updates their icons. One unit in eleven is of a kind without an icon.
void Pass(UI_WorldMiniMap& map, int pass) {
  for (int id = 1; id <= icons + icons / 10; ++id)
    ListIcon(map.iconList, id <= icons ? eICON_TYPE::MONSTER : eICON_TYPE::NONE, id,
             Vec3(1 + (id + pass) % 199, 0, id % 200));
  map.UpdateIcons();
}

// Updating the icons must take as long after ten minutes of play as at the start.
void IconPass(benchmark::State& state) {
  SetAssetFolders({"assets"});
  UI_WorldMiniMap& map = *LoadTemplate("Prefabs/World/MiniMap")->Copy()->Get<UI_WorldMiniMap>();
  int pass = 0;
  while (pass < state.range(0)) Pass(map, pass++);
  for (auto _ : state) Pass(map, pass++);
  if (map.listIconUnit.size() != icons || !map.iconList.empty())
    state.SkipWithError("the minimap's lists have grown");
  Lifecycle::EndAll();
  ForgetAssets();
}
BENCHMARK(IconPass)->Arg(1)->Arg(passesInTenMinutes)->Unit(benchmark::kMicrosecond);

} // namespace
