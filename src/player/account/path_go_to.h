#pragma once
#include <cstdint>
#include <string>

#include "engine/base/math.h"

enum class E_AutoHuntingMode : std::int32_t;

// The one on whose behalf the hero is on AUTO. With Quests, he stops hunting once the quest is done.
enum class AutoFor : std::int32_t { Nobody, Quests, Player };

// AUTO, as a hero takes it along when the player sends him elsewhere.
struct HeroAuto {
  AutoFor whom = AutoFor::Nobody; // Nobody: AUTO is off
  E_AutoHuntingMode mode{}; // NONE: the button's first mode
};

// A place to which the player has sent the hero.
struct PathGoTo {
  void Reset() { *this = {}; } // nothing calls this
  bool IsWhereWarpEnds() const { return destSceneName.empty(); }

  Vec3 position{};
  std::string destSceneName{};
  HeroAuto onArrival{}; // begins again where the hero arrives
};
