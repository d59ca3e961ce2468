#pragma once
#include "combat/units/unit_data.h"

// Moves a fighter.
// Not built yet.
class UnitController : public Component {
 public:
  static void Describe(Kind<UnitController>&) {}

  void SetSkinnedMeshRenderers() {}

  Ref<UnitData> unitData;
};
