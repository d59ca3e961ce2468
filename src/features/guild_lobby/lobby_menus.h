#pragma once
#include "engine/scene/object.h"

class Lobby;

// The button that leads to the map of the stages.
class UI_Lobby : public Component {
 public:
  static void Describe(Kind<UI_Lobby>& kind);
  void OnClickEnterMap();
};

// The bar of buttons in the private lobby and the guild's lobby.
class UI_LobbyGuildMenu : public Component {
 public:
  static void Describe(Kind<UI_LobbyGuildMenu>& kind);

  // Returns true if the party is about to move, and tells the player so.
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
  // Ends the hero's walk. Returns false if the player may not leave now.
  bool PrepareToLeave();

  Ref<Lobby> lobby; // set by the layout; only two of the buttons need it
};
