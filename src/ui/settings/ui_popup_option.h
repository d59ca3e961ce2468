#pragma once
#include "engine/scene/object.h"

// The window of the settings.
// Not built yet.
class UI_PopupOption : public Component {
 public:
  void Open() {}
};
