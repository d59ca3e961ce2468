#pragma once
#include "engine/scene/component.h"

// The panel of a war for a castle.
// Not built yet.
class UI_WorldMapCastleOccupation : public Component {
 public:
  void UpdateUserCount(int /*count*/) {}
};
