#pragma once
#include "combat/monsters/monster_state.h"
#include "combat/units/unit_controller.h"

class UI_Hpbar;

// A simpler monster with a plain life bar. It accepts hits of type HitPair, but never reacts or dies.
class MonsterUnitController : public UnitController {
 public:
  static void Describe(Kind<MonsterUnitController>& kind) { kind.Extends<UnitController>(); }
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override { AttachHpBar(); }
  void OnDisable() override { DetachHpBar(); }

  using UnitController::Hit;
  void Hit(const HitPair& attacker) override;
  virtual void BackHold(Ref<SceneObject> /*obj*/) {}
  // Returns the first enemy that it noticed, or else the player's hero. Later calls return the same target.
  Ref<SceneObject> DetectTarget();
  void ActivateNav();
  void AttachHpBar();
  void DetachHpBar() { DetachHp(std::exchange(hpBar, {})); }

  Ref<SceneObject> detectTarget, targetMark;
  Ref<UI_Hpbar> hpBar;
};
