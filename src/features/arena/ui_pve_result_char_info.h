#pragma once
#include "engine/scene/component.h"

// One hero in the arena's result.
// Not built yet.
class UI_PVE_ResultCharInfo : public Component {
 public:
  void InitInfo(int /*charId*/, int /*level*/, int /*kill_count*/) {}
};
