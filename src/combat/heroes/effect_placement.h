#pragma once
#include <optional>

#include "engine/base/math.h"

// Below the hero's "EffectPos".
struct EffectPlacement {
  Vec3 position{0}, degrees{0};
  std::optional<Vec3> scale{};
};

// Of the shield fighter's chain, in stages and fields. Steps count from 1, their effects from 0.
std::optional<EffectPlacement> MachoEffectPlacement(int step, int effect);
