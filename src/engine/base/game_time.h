#pragma once
#include <cstdint>

// The clocks of the present frame, in seconds.
struct GameTime {
  double time = 0; // game time since the start; depends on the time scale
  float delta = 0; // game time that has passed in this frame
  double unscaledTime = 0;
  float unscaledDelta = 0;
  float scale = 1;
  std::int64_t frame = 0;
  double notYetStepped = 0; // game time for which the physics haven't run yet

  static constexpr float physicsStep = 0.02f;
};

GameTime& Time();

// Returns the seconds since the program started. Each call reads the clock again.
double RealTime();

// All random numbers come from one generator, so that tests can seed it.
void SeedRandom(std::uint64_t seed);
// Returns a number from `low` to `high` - 1.
int Random(int low, int high);
// Returns a number from `low` to `high`, both included.
float Random(float low, float high);
