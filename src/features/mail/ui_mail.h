#pragma once
#include "engine/scene/component.h"

// The mailbox.
// Not built yet.
class UI_Mail : public Component {
 public:
  static constexpr int DirtyMark = 2; // of its event states
};
