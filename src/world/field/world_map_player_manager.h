#pragma once
#include <deque>
#include <map>

#include "engine/scene/component.h"

// The heroes of a field.
// Not built yet.
class WorldMap_PlayerManager : public Component {
 public:
  void UpdatePlayersWing() {}
  void CheatSkillGauge_Local() {} // fills it

  std::map<std::int32_t, std::deque<Ref<SceneObject>>> dic_skillPool; // idle skill objects, by skill
};
