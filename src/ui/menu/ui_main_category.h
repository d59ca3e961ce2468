#pragma once
#include "engine/scene/object.h"

// The main menu.
// Not built yet.
class UI_MainCategory : public Component {
 public:
  static inline Ref<UI_MainCategory> instance;

  bool IsUIMainCategory = false; // it shows
};
