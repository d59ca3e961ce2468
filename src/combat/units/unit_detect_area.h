#pragma once
#include "combat/units/unit_area.h"

// The area in which a unit notices its enemies.
class UnitDetectArea : public UnitArea {
 public:
  static void Describe(Kind<UnitDetectArea>& kind) { kind.Extends<UnitArea>(); }
  void OnEnable() override { ClearTargets(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  // Removes hidden objects and dead monsters from the list.
  virtual void UpdateTargets();
  Ref<SceneObject> GetRandomTarget();
};
