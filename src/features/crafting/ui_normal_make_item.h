#pragma once
#include "engine/scene/component.h"

// The window in which items are made.
// Not built yet.
class UI_NormalMakeItem : public Component {
 public:
  void Open(int /*smith*/) {}
};
