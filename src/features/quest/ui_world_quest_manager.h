#pragma once
#include "engine/scene/object.h"

// The quests that the player follows.
// Not built yet.
class UI_WorldQuest_Manager : public Component {
 public:
  static inline Ref<UI_WorldQuest_Manager> instance;

  void Enable_SceneChange() {}
  void Reset_SlotFX() {}
};
