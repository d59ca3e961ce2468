#pragma once
#include "engine/component.h"

// The channels of a town.
class UI_WorldMap_Channel : public Component {
 public:
  static inline Ref<UI_WorldMap_Channel> instance;

  void Channel_Full_Popup() {}
};
