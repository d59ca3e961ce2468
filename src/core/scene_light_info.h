#pragma once
#include "engine/math.h"

// The light around a scene while a window shows in front of it.
struct SceneLightInfo {
  Color SceneLightAmbi;
  float SceneIntensity = 1;
};
