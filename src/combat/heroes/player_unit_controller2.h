#pragma once
#include "combat/units/unit_controller.h"

// A hero of a stage. Not built yet.
class PlayerUnitController2 : public UnitController {
 public:
  static void Describe(Kind<PlayerUnitController2>& kind) { kind.Extends<UnitController>(); }

  virtual void UpdateUIDamage(int /*damage*/, bool /*guard*/) {}
  void AddHP_Skill(int /*_value*/) {}
  void AllSkillCoolTimeDown(int /*seconds*/) {}

  bool isEnemy = false, isAutoChar = false, isDemonAni = false;
  Ref<SceneObject> target_transform;
};
