#pragma once
#include "engine/component.h"

// The hero who walks in a lobby.
class PC_LobbyController : public Component {};

// The lobby between stages.
class Lobby : public Component {
 public:
  static inline Ref<Lobby> instance;

  Ref<PC_LobbyController> GetPCController() const { return {}; }
  void SetEnterWar() {}
};
