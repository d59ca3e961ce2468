#pragma once
#include "engine/scene/object.h"

// The panel in which items are made.
// Not built yet.
class UI_MakeItem : public Component {
 public:
  void Activate() { Object().SetActive(true); }
};
