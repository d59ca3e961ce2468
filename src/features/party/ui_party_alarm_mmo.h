#pragma once
#include "engine/scene/component.h"

// Tells a party what it is waiting for.
// Not built yet.
class UI_PartyAlarm_mmo : public Component {
 public:
  static inline Ref<UI_PartyAlarm_mmo> instance;

  void DisplayAlarm_Dungeon(bool /*shown*/, int /*dungeonID*/, bool /*isWaiting*/) {}
};
