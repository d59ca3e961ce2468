/*
 * Times two steps of drawing text on a thousand different labels: working out their layouts, and
 * adding finished layouts to a canvas.
 */
#include <benchmark/benchmark.h>

#include <glm/gtx/transform.hpp>

#include "engine/drawing/canvas.h"

namespace {

// Mixes colour markup, Korean and Latin letters. Label(61) shows level 1, as 61 % 60 = 1, and ends
// in 61, so no two texts are equal.
std::string Label(int number) {
  return fmt::format("[FFD36A]Lv.{}[-] 용감한 기사 of the gate {}", number % 60, number);
}

void LayOutLabels(benchmark::State& state) {
  std::vector<std::string> texts;
  for (int i = 0; i < 1000; ++i) texts.push_back(Label(i));
  for (auto _ : state) {
    for (const std::string& text : texts) benchmark::DoNotOptimize(LayOutText(text, {.size = 20}, {160, 0}));
  }
}
BENCHMARK(LayOutLabels)->Unit(benchmark::kMicrosecond);

void CollectLabels(benchmark::State& state) {
  std::vector<TextLayout> layouts;
  for (int i = 0; i < 1000; ++i)
    layouts.push_back(LayOutText(Label(i), {.size = 20, .outline = {0, 0, 0, 1}}));
  Canvas canvas;
  for (auto _ : state) {
    // Without this the canvas would keep the labels of earlier rounds and grow.
    canvas.Clear();
    canvas.Look(glm::ortho(-640.0f, 640.0f, -360.0f, 360.0f), {1280, 720});
    for (const TextLayout& layout : layouts) canvas.Add(layout, {});
  }
}
BENCHMARK(CollectLabels)->Unit(benchmark::kMicrosecond);

} // namespace
