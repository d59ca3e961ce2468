#pragma once
#include "engine/scene/component.h"

// The window in which the player chooses a world.
// Not built yet.
class UI_ServerSelectKestrix : public Component {
 public:
  void OnServerList() {}
};
