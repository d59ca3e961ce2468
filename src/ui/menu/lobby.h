#pragma once
#include "engine/scene/component.h"
#include "world/hero/autopilot_status.h"

// The hero who walks in a lobby.
class PC_LobbyController : public Component {
 public:
  void Navigation_Stop(eSTATUSPLAYER_AUTOPILOT /*reason*/) {}
};

// The lobby between stages.
class Lobby : public Component {
 public:
  static inline Ref<Lobby> instance;

  void Visible_Joystick(bool /*visible*/) {}
  Ref<PC_LobbyController> GetPCController() const { return {}; }
  void SetEnterWar() {}
};
