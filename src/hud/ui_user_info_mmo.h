#pragma once
#include "engine/scene/component.h"

// The player's frame in towns and fields.
// Not built yet.
class UI_UserInfo_mmo : public Component {
 public:
  static inline Ref<UI_UserInfo_mmo> instance;

  int GetLevel_Old() const { return 0; }
  void SetLevel(int /*level*/) {}
  void SetAttackPower(float /*power*/) {}
};
