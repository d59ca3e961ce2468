#pragma once
#include "engine/scene/component.h"

// Where a party decides whether it enters a raid.
// Not built yet.
class UI_DungeonSignBoard : public Component {
 public:
  void CloseBoard() {}
  void ResetAccept() {}

  bool isDecide = false;
};
