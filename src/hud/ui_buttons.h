#pragma once
#include "engine/component.h"

// The action buttons.
class UI_Buttons : public Component {
 public:
  static inline Ref<UI_Buttons> instance;

  void SetVehicleLock() {}
};
