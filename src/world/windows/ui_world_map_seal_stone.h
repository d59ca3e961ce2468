#pragma once
#include "engine/scene/component.h"

// The seal stones that keep a field's dungeon shut.
// Not built yet.
class UI_WorldMap_SealStone : public Component {
 public:
  static inline Ref<UI_WorldMap_SealStone> instance;

  void SetTimer(float /*millisRemain*/, int /*openTime*/) {}
  void KillSealStone(int /*dungeonID*/, int /*index*/) {}
  void ResetKillSealStone() {}
};
