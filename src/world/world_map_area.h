#pragma once
#include "protocol/travel.h"

// The areas of the fields.
class WorldMap_Area {
 public:
  // Goes to the scene that holds the message's position.
  static void RegionWarp(const Receive_RegionWarp& /*warp*/) {}
};
