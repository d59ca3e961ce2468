#pragma once
#include "engine/component.h"
#include "world/autopilot_status.h"

class QuestGuideManager : public Component {
 public:
  static inline Ref<QuestGuideManager> instance;

  void Naigation_Stop(eSTATUSPLAYER_AUTOPILOT /*reason*/, int /*questId*/, bool /*returnToNpc*/,
                      bool /*forced*/) {}
  // What follows when the player has reached a level.
  void GuestPalyer_LevelUP(int /*level*/) {}
  void Call_Display_Episode(int /*questId*/) {}
  void LevelUP_FX(int /*level*/) {}
  void Call_UnlockMessage(int /*questId*/, int /*level*/) {}
  void Refresh_LocalPlayerLevel(int /*level*/) {}
  void ResetQuestWarpAfter_AutoStart() {}
};
