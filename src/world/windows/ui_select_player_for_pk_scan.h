#pragma once
#include "engine/scene/component.h"

struct Receive_NormalStruck;
struct Receive_SkillStrike;

// Lists the players that the hero could fight.
// Not built yet.
class UI_SelectPlayerForPKScan : public Component {
 public:
  Ref<SceneObject> GetTargetTransform() const { return {}; }
  void RemoveTarget(std::uint32_t /*objectID*/) {}
  void TryAddFightUser(const Receive_NormalStruck&) {}
  void TryAddFightUser(const Receive_SkillStrike&) {}
};
