#pragma once
#include <functional>

#include "engine/scene/component.h"

enum class PVE_Battle_State : std::int32_t { PLAY, WIN, DRAW, LOSE };

// Runs a battle of the arena.
// Not built yet.
class PVE_Manager : public Component {
 public:
  static inline Ref<PVE_Manager> instance;

  // Runs that when the count-down is over.
  void StartCount(std::function<void()> /*onComplete*/) {}
};
