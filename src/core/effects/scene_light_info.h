#pragma once
#include "engine/base/math.h"

// The light around a scene while a window shows in front of it.
struct SceneLightInfo {
  Color SceneLightAmbi;
  float SceneIntensity = 1;
};
