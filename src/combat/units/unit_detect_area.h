#pragma once
#include "combat/units/unit_area.h"

// Where a unit notices its enemies.
class UnitDetectArea : public UnitArea {
 public:
  static void Describe(Kind<UnitDetectArea>& kind) { kind.Extends<UnitArea>(); }
  void OnEnable() override { ClearTargets(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  // Drops what is hidden, and dead monsters.
  virtual void UpdateTargets();
  Ref<SceneObject> GetRandomTarget();
};
