#pragma once
#include "engine/physics/collider.h"

// What a unit's weapon, or its senses, reach.
// Not built yet.
class UnitWeaponArea : public Component {
 public:
  static void Describe(Kind<UnitWeaponArea>&) {}

  void SetTriggerRadius(float radius) {
    if (const auto sphere = Object().Get<SphereCollider>()) sphere->radius = radius;
  }
};
