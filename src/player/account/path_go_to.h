#pragma once
#include <string>

#include "engine/base/math.h"

// A place to which the player has sent the hero.
struct PathGoTo {
  void Reset() { *this = {}; } // nothing calls this

  Vec3 position{};
  std::string destSceneName;
  bool wasOnAuto = false; // the hero was on AUTO when he was sent, so he hunts on if there are monsters
};
