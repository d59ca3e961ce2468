#pragma once
#include "engine/scene/component.h"

// The channels of a town.
// Not built yet.
class UI_WorldMap_Channel : public Component {
 public:
  static inline Ref<UI_WorldMap_Channel> instance;

  void Channel_Full_Popup() {}
};
