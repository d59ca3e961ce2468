// Draws whole frames of the game off screen, at 1280 by 720. The benchmark limits how much of the world the
// graphics card has to draw. The time depends on the machine, and without a graphics card includes the
// drawing itself.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "engine/drawing/frame_drawer.h"
#include "engine/drawing/quality.h"
#include "engine/host/window.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "melee.h"
#include "promenade.h"

namespace {

constexpr int warmingFrames = 90;

class Screen {
 public:
  Screen() {
    SetDrawStep([this] {
      drawer.Draw(window.Size());
      glFinish();
    });
  }
  ~Screen() { SetDrawStep({}); }

 private:
  const bool isOffScreen = setenv("SDL_VIDEODRIVER", "offscreen", 1) == 0;
  Window window{"Benchmark", glm::ivec2(1280, 720)};
  FrameDrawer drawer;
};

template <class Play>
void DrawFrames(benchmark::State& state, Play play, const GpuWork& limit) {
  SeedRandom(1);
  quality.level = static_cast<int>(state.range(0));
  for (int i = 0; i < warmingFrames; ++i) play.PlayFrame();
  const Screen screen;
  quality.hasGraphicsCard = quality.level > 0; // a window off screen always counts as having one
  play.PlayFrame();
  for (auto _ : state) play.PlayFrame();
  const GpuWork& work = FrameDrawer::LastWork().world;
  state.counters["calls"] = work.calls;
  state.counters["triangles"] = static_cast<double>(work.triangles);
  state.counters["interface calls"] = FrameDrawer::LastWork().interface.calls;
  if (work.calls > limit.calls || work.triangles > limit.triangles) state.SkipWithError("Too much to draw");
  if (const char* file = getenv("BENCH_PICTURE")) SaveBitmap(FrameDrawer().Look(), file);
  Lifecycle::EndAll();
  ForgetAssets();
}

void DrawTown(benchmark::State& state) {
  DrawFrames(state, Promenade(6), {60, 100'000});
}
void DrawField(benchmark::State& state) {
  DrawFrames(state, Melee(EnterMeadow(), 20), {80, 200'000});
}
void DrawCrowd(benchmark::State& state) {
  DrawFrames(state, Melee(EnterMeadow(), 200), {150, 1'500'000});
}
// The client's settings with a graphics card, and without one.
void BothLooks(benchmark::internal::Benchmark* measured) {
  measured->ArgName("graphics")->Arg(2)->Arg(0);
}
BENCHMARK(DrawTown)->Apply(BothLooks)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(DrawField)->Apply(BothLooks)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(DrawCrowd)->Apply(BothLooks)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

} // namespace
