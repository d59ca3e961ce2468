#pragma once
#include "engine/scene/component.h"

// The windows of a field dungeon.
// Not built yet.
class UI_DungeonManager : public Component {
 public:
  static inline Ref<UI_DungeonManager> instance;

  void SetDungeonDie(bool /*isDead*/) {}
  void ActiveWatchMode(bool /*on*/) {}
};
