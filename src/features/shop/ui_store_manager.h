#pragma once
#include "engine/component.h"

// The shop's window.
class UI_StoreManager : public Component {
 public:
  static inline Ref<UI_StoreManager> instance;

  bool IsShop = false; // it shows
};
