#pragma once
#include <optional>

#include "engine/base/math.h"

// Position and rotation of an effect relative to the hero's "EffectPos".
struct EffectPlacement {
  Vec3 position{0}, degrees{0};
  std::optional<Vec3> scale{};
};

// Returns the placement for one of the shield fighter's normal attacks, in stages and fields. `step` counts
// from 1, `effect` from 0.
std::optional<EffectPlacement> MachoEffectPlacement(int step, int effect);
