#pragma once
#include <cstdint>

// The clocks of the frame that runs now, in seconds.
struct GameTime {
  double time = 0; // game time since the start, at the time scale
  float delta = 0; // game time of this frame
  double unscaledTime = 0;
  float unscaledDelta = 0;
  float scale = 1;
  std::int64_t frame = 0;
  double notYetStepped = 0; // game time that physics has to make up for

  static constexpr float physicsStep = 0.02f;
};

GameTime& Time();

// Seconds since the program started, read anew at each call.
double RealTime();

// One generator for all random numbers, so that a test can seed it.
void SeedRandom(std::uint64_t seed);
// From low to high; the high end is left out.
int Random(int low, int high);
// From low to high, both included.
float Random(float low, float high);
