/*
 * Times basic costs of the engine: frame hooks, waiting routines, operations called by name and
 * copies of a template. Counter does next to no work of its own, so the times show what the engine
 * adds around it. The benchmarks end the scene's objects when they are done, so that the next one
 * doesn't pay for them.
 */
#include <benchmark/benchmark.h>

#include "engine/base/game_time.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace {

class Counter : public Component {
 public:
  static void Describe(Kind<Counter>& kind) {
    kind.Operation("Add", &Counter::Add);
    kind.Member("friend", &Counter::other);
  }
  void OnFrame() override { ++count; }
  void Add(int more) { count += more; }
  Routine Waits() {
    while (true) co_await Seconds(1000);
  }
  std::int64_t count = 0;
  Ref<Counter> other;
};
COMPONENT(Counter);

std::vector<Ref<Counter>> MakeCounters(int count) {
  std::vector<Ref<Counter>> counters;
  for (int i = 0; i < count; ++i) counters.emplace_back(NewObject("counter").Add<Counter>());
  // Runs one frame before the timing starts, so that work done once for new objects isn't
  // measured.
  RunFrame(0.001);
  return counters;
}

void FrameHooks(benchmark::State& state) {
  const auto counters = MakeCounters(20'000);
  for (auto _ : state) Lifecycle::RunFrameHooks();
  Lifecycle::EndAll();
}
BENCHMARK(FrameHooks)->Unit(benchmark::kMicrosecond);

// The baseline for FrameHooks: the same number of counters, called directly through their base
// class. The plain pointers stay valid because the objects live until EndAll.
void PlainVirtualCalls(benchmark::State& state) {
  std::vector<Component*> counters;
  for (const auto& counter : MakeCounters(20'000)) counters.push_back(counter.Get());
  for (auto _ : state) {
    for (Component* counter : counters) counter->OnFrame();
  }
  Lifecycle::EndAll();
}
BENCHMARK(PlainVirtualCalls)->Unit(benchmark::kMicrosecond);

void WaitingRoutines(benchmark::State& state) {
  const auto counters = MakeCounters(1);
  for (int i = 0; i < 10'000; ++i) counters[0]->StartRoutine(counters[0]->Waits());
  for (auto _ : state) {
    // Advances the frame number by hand, as RunFrame isn't called here. The loop leaves the time
    // alone, so the waits of 1000 seconds don't end.
    ++Time().frame;
    RunRoutines(Wait::Moment::Frame);
  }
  Lifecycle::EndAll();
}
BENCHMARK(WaitingRoutines)->Unit(benchmark::kMicrosecond);

void OperationsByName(benchmark::State& state) {
  const auto counters = MakeCounters(1);
  for (auto _ : state) {
    // With a million calls a round, a result in milliseconds reads as nanoseconds per call.
    for (int i = 0; i < 1'000'000; ++i) counters[0]->Object().Send("Add", 1);
  }
  Lifecycle::EndAll();
}
BENCHMARK(OperationsByName)->Unit(benchmark::kMillisecond);

void CopiesOfATemplateOf50Objects(benchmark::State& state) {
  // The ranges include both ends: 25 objects C0 to C24, 23 objects D0 to D22, and A and B
  // themselves make 50.
  TemplateReader reader(
      R"(<template name="A"><Counter at="B/C0..24" friend="B/D3"/><Counter at="B/D0..22"/></template>)",
      "bench");
  const auto original = reader.Finish();
  for (auto _ : state) {
    for (int i = 0; i < 1'000; ++i) original->Copy();
    // Removing the thousand copies isn't part of the measured time.
    state.PauseTiming();
    Lifecycle::EndAll();
    state.ResumeTiming();
  }
}
BENCHMARK(CopiesOfATemplateOf50Objects)->Unit(benchmark::kMillisecond);

} // namespace
