#pragma once
#include "engine/scene/component.h"

// The window of the modes in which players fight one another.
// Not built yet.
class UI_WorldMap_PK : public Component {
 public:
  void Initialize() {}
  void Initialize(int /*pkMode*/, int /*pkState*/, int /*pkTime*/) {}
};
