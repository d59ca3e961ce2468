#pragma once
#include <string>

#include "engine/base/math.h"

// A place that the player has told the hero to walk to.
struct PathGoTo {
  void Reset() { *this = {}; }

  Vec3 position{};
  std::string destSceneName;
};
