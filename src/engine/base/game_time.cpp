/*
 * Provides the frame's clocks, two real-time clocks and the random numbers. While
 * ClocksFollowFrames() is true, both real-time clocks return the frame's unscaled time instead of
 * asking the system.
 */
#include "engine/base/game_time.h"

#include <chrono>
#include <ctime>
#include <random>

#include "engine/base/frame_clock.h"

namespace {

std::mt19937_64& Generator() {
  static std::mt19937_64 generator(std::random_device{}());
  return generator;
}

// A steady clock, so changes to the system's date don't affect RealTime().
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

double TimeWithSleep() {
  if (ClocksFollowFrames()) return Time().unscaledTime;
  std::timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

void SeedRandom(std::uint64_t seed) {
  Generator().seed(seed);
}

int Random(int low, int high) {
  // The distribution includes both of its bounds, hence `high` - 1. An empty range returns `low`
  // without using up a random number.
  return high <= low ? low : std::uniform_int_distribution(low, high - 1)(Generator());
}

float Random(float low, float high) {
  // Dividing by the largest 64-bit value gives a share from 0 to 1, with both ends possible.
  const auto share =
      static_cast<float>(static_cast<double>(Generator()()) / static_cast<double>(~std::uint64_t{0}));
  return low + (high - low) * share;
}
