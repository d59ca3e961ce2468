#pragma once
#include "engine/scene/component.h"

// The HUD of a field dungeon.
// Not built yet.
class UI_DungeonManager : public Component {
 public:
  static inline Ref<UI_DungeonManager> instance;

  void SwitchAddMission() {}
  void OpenShieldTimer(std::uint32_t /*seconds*/) {}
  void CloseShieldTimer() {}

  bool isDungeonClear = false; // it has ended, one way or the other
};
