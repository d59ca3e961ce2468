#pragma once
#include "combat/units/unit_weapon_area.h"

// Where a field hero looks for monsters by himself.
// Not built yet.
class WorldMap_UnitDetectArea : public Component {
 public:
  static void Describe(Kind<WorldMap_UnitDetectArea>&) {}

  Ref<UnitWeaponArea> weaponArea;
};
