#pragma once
#include "engine/scene/object.h"

// Warns a player who has hunted too long.
// Not built yet.
class UI_QuestAlarm_Over : public Component {
 public:
  static inline Ref<UI_QuestAlarm_Over> instance;

  void Visible(bool /*visible*/) {}
  void OnClicked_Close() {}
};
