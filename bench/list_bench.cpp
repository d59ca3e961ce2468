#include <benchmark/benchmark.h>

#include "allocations.h"
#include "app/showrooms/number_list.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/widgets/scroll_view.h"
#include "features/rankings/ui_rank_slot.h"
#include "managers.h"

namespace {

// A frame while a list of five columns is flung up and down. It must not take longer with more records, and
// may neither make an object nor allocate.
void Fling(benchmark::State& state) {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  const Ref<SceneObject> view =
      TemplateReader(
          R"(<template layer="UI"><scrollView size="500 500"/><NumberList column_limit="5"/></template>)",
          "bench")
          .Finish()
          ->Copy();
  RunFrame(0.01);
  const auto records = static_cast<int>(state.range(0));
  view->Get<NumberList>()->Count(records);
  view->Get<NumberList>()->onScrollEnd = [] {};
  RunFrame(0.01);

  const Ref<Panel> panel = view->Get<Panel>();
  const int framesEachWay = records / 5 - 40; // one row a frame, which stops before the end of the list
  const std::size_t objects = view->ChildCount();
  std::int64_t frame = 0, allocated = 0;
  for (auto _ : state) {
    const std::int64_t before = Allocations();
    panel->Slide({0, frame++ / framesEachWay % 2 == 0 ? 100 : -100});
    RunFrame(1.0 / 60);
    allocated += Allocations() - before;
  }
  if (allocated > 0 || view->ChildCount() != objects) state.SkipWithError("a frame has allocated");
  Lifecycle::EndAll();
}
BENCHMARK(Fling)->Arg(500)->Arg(5'000)->Arg(50'000)->Unit(benchmark::kMicrosecond);

std::vector<RankEntity> Places(RankBoard board, int count) {
  std::vector<RankEntity> places;
  for (int rank = 1; rank <= count; ++rank)
    places.push_back({.ranking = {board}, .rankNum = rank, .id = 1, .nick = fmt::format("Player {}", rank)});
  return places;
}

// Another ranking is selected, and shown in the next frame. No row may be made for it.
void SwitchRankings(benchmark::State& state) {
  SetAssetFolders({"assets"});
  MakeManagers();
  SceneObject& object = NewObject("list");
  object.Add<ScrollView>();
  object.Get<Panel>()->SetRegion({0, 0}, {920, 444});
  auto& list = object.Add<RankList>();
  list.scroll_item_prefab_name = "Prefabs/OutGame/OutGameEtc/Rank_Slot";
  const auto count = static_cast<int>(state.range(0));
  const std::array lists{Places(RankBoard::TOTALPOWER, count), Places(RankBoard::RAID, count)};
  // The list makes its rows gradually, some at each ranking.
  for (int time = 0; time < 10; ++time) {
    list.SetListInfo(lists[0]);
    RunFrame(0.01);
  }
  const std::size_t rows = object.ChildCount();
  std::size_t chosen = 0;
  for (auto _ : state) {
    list.SetListInfo(lists[++chosen % 2]);
    RunFrame(1.0 / 60);
  }
  if (object.ChildCount() != rows) state.SkipWithError("rows were made anew");
  Lifecycle::EndAll();
}
BENCHMARK(SwitchRankings)->Arg(20)->Arg(100)->Unit(benchmark::kMicrosecond);

} // namespace
