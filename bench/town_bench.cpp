#include <benchmark/benchmark.h>

#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "promenade.h"

namespace {

// A frame with 100 running figures and their name tags, without drawing. It must take less than 2 ms.
void TownFrame(benchmark::State& state) {
  Promenade promenade(100);
  for (auto _ : state) promenade.PlayFrame();
  Lifecycle::EndAll();
  ForgetAssets();
}
BENCHMARK(TownFrame)->Unit(benchmark::kMillisecond);

} // namespace
