/*
 * Offers a lobby whose methods do nothing and whose hero reference is empty, so callers must test
 * it.
 */
#pragma once
#include "engine/scene/component.h"
#include "ui/menu/pc_lobby_controller.h"

// The lobby between stages.
class Lobby : public Component {
 public:
  // Nothing in this class sets it.
  static inline Ref<Lobby> instance;

  void Visible_Joystick(bool /*visible*/) {}
  Ref<PC_LobbyController> GetPCController() const { return {}; }
  void OnClickSingleLobby() {}
  void SetEnterWar() {}
};
