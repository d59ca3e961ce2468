#pragma once
#include "engine/base/value.h"
#include "engine/scene/component.h"

// Keeps the taps on the event board's tabs apart.
// Not built yet.
class UI_EventBoard_Timer : public Component {
 public:
  static inline Ref<UI_EventBoard_Timer> instance;

  Value info_depth0; // the tab that was chosen last
};
