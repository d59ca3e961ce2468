#include "engine/base/game_time.h"

#include <chrono>
#include <random>

#include "engine/base/frame_clock.h"

namespace {

std::mt19937_64& Generator() {
  static std::mt19937_64 generator(std::random_device{}());
  return generator;
}

const auto programStart = std::chrono::steady_clock::now();

} // namespace

GameTime& Time() {
  static GameTime time;
  return time;
}

double RealTime() {
  if (ClocksFollowFrames()) return Time().unscaledTime;
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - programStart).count();
}

void SeedRandom(std::uint64_t seed) {
  Generator().seed(seed);
}

int Random(int low, int high) {
  return high <= low ? low : std::uniform_int_distribution(low, high - 1)(Generator());
}

float Random(float low, float high) {
  const auto share =
      static_cast<float>(static_cast<double>(Generator()()) / static_cast<double>(~std::uint64_t{0}));
  return low + (high - low) * share;
}
