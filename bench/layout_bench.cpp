/*
 * Times a pass that changes the texts of 1,000 child labels and then lets their table of ten
 * columns place them again.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/scene.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"

namespace {

// 1,000 labels get new texts, which a table then measures and places.
void TableOf1000Labels(benchmark::State& state) {
  SceneObject& top = NewObject("table");
  TableLayout& table = top.Add<TableLayout>();
  table.columns = 10;
  std::vector<Ref<Label>> labels;
  for (int i = 0; i < 1000; ++i) labels.emplace_back(NewObject("label", top).Add<Label>());
  int number = 0;
  for (auto _ : state) {
    // The number runs on across passes, so a label gets a different text each time: the first goes
    // from 1 to 1,001.
    for (const Ref<Label>& label : labels) label->SetText(fmt::format("Lv.{} 용감한 기사", ++number));
    table.Reposition();
  }
  Lifecycle::EndAll();
}
BENCHMARK(TableOf1000Labels)->Unit(benchmark::kMicrosecond);

} // namespace
