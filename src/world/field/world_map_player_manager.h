#pragma once
#include "engine/scene/component.h"

// The heroes of a field.
// Not built yet.
class WorldMap_PlayerManager : public Component {
 public:
  void UpdatePlayersWing() {}
  void CheatSkillGauge_Local() {} // fills it
};
