#pragma once
#include "engine/scene/object.h"

// Asks the player to follow the party.
// Not built yet.
class UI_PartyMove_Alarm : public Component {
 public:
  static inline Ref<UI_PartyMove_Alarm> instance;

  void SetVisible_PopUpRaid(bool /*visible*/) {}
  bool IsVisible() const { return Object().Shown(); }
  void ResetAlarm() {}
};
