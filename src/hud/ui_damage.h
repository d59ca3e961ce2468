#pragma once
#include "entry/pools/pool_manager.h"

// A number that floats up from a unit. Not built yet.
class UI_Damage : public Component {
 public:
  static void Describe(Kind<UI_Damage>&) {}

  void SetDamage(int /*damage*/, E_PoolObjectType damtype, bool /*_immune*/, bool /*_isUser*/) {
    temptype = damtype;
  }
  void SetDamageType(E_PoolObjectType _type) { temptype = _type; }

  E_PoolObjectType temptype{}; // the pool that it returns to
};
