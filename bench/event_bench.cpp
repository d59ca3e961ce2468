/*
 * Times the event bus from posting to handling, and checks that it neither allocates nor loses
 * events. The handler adds up the values it receives, so the sum can be compared with the number
 * of events sent.
 */
#include <benchmark/benchmark.h>

#include "allocations.h"
#include "core/events/event_manager.h"
#include "engine/scene/scene.h"

namespace {

// Sends a million events a round, a thousand in each pass. Once the pools are filled, nothing may be
// allocated.
void Events(benchmark::State& state) {
  using enum eEventMainKey;
  EventManager& bus = EventManager::instance();
  const Ref<SceneObject> owner = NewObject("window");
  bus.CreateEventState(1, 0, 0, owner, [] { return true; });
  std::int64_t sum = 0;
  bus.CreateEventObject(EMK_INGAME, 1, owner).SetEventFunc(1, 0, [&sum](EventParam& param) {
    sum += param.param.As<int>();
  });
  const auto thousand = [&bus] {
    for (int i = 0; i < 1'000; ++i) bus.PostEvent(EMK_INGAME, 1, 1);
    bus.Update();
  };
  // These passes fill the pools before allocations are counted. They also add to the sum, which is
  // why it is reset afterwards.
  thousand();
  thousand();
  sum = 0;
  std::int64_t allocated = 0;
  for (auto _ : state) {
    const std::int64_t before = Allocations();
    for (int i = 0; i < 1'000; ++i) thousand();
    allocated += Allocations() - before;
  }
  state.counters["allocations"] = static_cast<double>(allocated);
  if (allocated > 0) state.SkipWithError("events allocate though their pools are warm");
  // An event carries the value 1, so the sum equals the number handled: 1,000 passes of 1,000
  // events a round.
  if (sum != state.iterations() * 1'000'000) state.SkipWithError("events were lost");
  bus.ReleaseEventObject();
  bus.ReleaseEventState();
  Lifecycle::EndAll();
}
BENCHMARK(Events)->Unit(benchmark::kMillisecond);

} // namespace
