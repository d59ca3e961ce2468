/*
 * Looks up in a fixed table where an effect of a normal attack sits, keyed by attack step and
 * effect index.
 */
#include "combat/heroes/effect_placement.h"

#include <map>

std::optional<EffectPlacement> MachoEffectPlacement(int step, int effect) {
  static const std::map<std::pair<int, int>, EffectPlacement> placements{
      {{1, 0}, {{0.01, 0.09, 0.07}, {14.9, 26.4, 168}, Vec3(2.2, -4, 3)}},
      {{2, 0}, {{-0.006, 0.344, 0.021}, {-43.6, 25.8, 30.4}, Vec3(2, -3.5, 2)}},
      {{3, 0}, {{-0.14, 0.02, 0.02}, {0.147, -242, 178.1}, Vec3(2, -3.5, 2)}},
      {{3, 1}, {{-0.02, 0.75, -0.0054}, {38.5, 0.36, 90.6}, Vec3(3, -4, 3)}},
      {{3, 2}, {{0, 0, 0.7}, Vec3(0), Vec3(1)}},
      {{4, 0}, {{0.007, 0.412, -0.48}, {38.5, 0.36, 90.6}, Vec3(3, -5.1, 5)}},
      {{4, 1}, {{0, 0, 0.6}, Vec3(0), Vec3(1)}},
      {{5, 1}, {{0, 0.5, 1.13}}},
  };
  // Steps 1 and 2 use one placement for all effects, so {2, 3} is looked up as {2, 0}. From step 3
  // on the index counts: {5, 0} has no row and gives nullopt.
  const auto own = placements.find({step, step <= 2 ? 0 : effect});
  return own == placements.end() ? std::nullopt : std::optional(own->second);
}
