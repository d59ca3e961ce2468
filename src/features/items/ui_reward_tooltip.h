#pragma once
#include "engine/scene/object.h"

// Tells of a reward that the player holds a finger on.
// Not built yet.
class UI_Reward_Tooltip : public Component {
 public:
  static inline Ref<UI_Reward_Tooltip> instance;

  void Visible(bool /*visible*/) {}
};
