#pragma once
#include "engine/scene/component.h"

// The monsters of a field.
// Not built yet.
class WorldMap_MonsterManager : public Component {
 public:
  void Initialize(int /*dungeonID*/, int /*zone*/) {}
  void ResetZoneMonsters(int /*zone*/) {}
};
