#pragma once
#include "engine/scene/object.h"

class Lobby;

// The button that leads to the map of the stages.
class UI_Lobby : public Component {
 public:
  static void Describe(Kind<UI_Lobby>& kind);
  void OnClickEnterMap();
};

// The bar of buttons of the private lobby and the guild's.
class UI_LobbyGuildMenu : public Component {
 public:
  static void Describe(Kind<UI_LobbyGuildMenu>& kind);

  // True while the party is about to move; the player is told so.
  bool OnClick_Exception();
  void ResetNavController();
  void OnClickStory();
  void OnClickSealedMemory() {}
  void OnClickSingleLobby();
  void OnClickWorldMap();
  void OnClickWayOfTraning();
  void OnClickProminenceHell() {}
  void OnClickColosseum();
  void Disconnect_WorldMap();
  void OnStory_Disconnect_WorldMap();
  void Naigation_Stop();

 private:
  // Ends the hero's walk, unless he may not leave.
  bool PrepareToLeave();

  Ref<Lobby> _lobby; // named by the layout, for the two buttons that act on it
};
