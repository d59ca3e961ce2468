#pragma once
#include "core/events/event_manager.h"

// The HUD of a stage.
// Not built yet.
class UI_InGame {
 public:
  // SetUIAlpha: plays the HUD's fade.
  struct EventParamUIIngamePlayAlpha : EventParam {
    void SetInfo(bool forward_, float time_) {
      forward = forward_;
      time = time_;
    }
    bool forward = false;
    float time = 0; // seconds
  };
};
