#pragma once
#include "engine/scene/component.h"

// Shows what the hero finds in a field.
// Not built yet.
class UI_Inven_mmo : public Component {
 public:
  static inline Ref<UI_Inven_mmo> instance;

  void Display_ReceivedItem() {}
};
