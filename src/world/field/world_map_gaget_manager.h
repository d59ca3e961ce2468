#pragma once
#include "engine/scene/component.h"

struct Receive_CollectReward;

// The gadgets of a field.
// Not built yet.
class WorldMap_GagetManager : public Component {
 public:
  void ShowCollectReward(const Receive_CollectReward&) {}
};
