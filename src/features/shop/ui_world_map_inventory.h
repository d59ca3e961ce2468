#pragma once
#include "engine/scene/component.h"

// The bag of boxes that monsters left.
class UI_WorldMap_Inventory : public Component {
 public:
  static inline Ref<UI_WorldMap_Inventory> instance;

  // Another box may be opened.
  void InitializeSend() {}
};
