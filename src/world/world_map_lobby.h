/*
 * Keeps the local hero of a town and the state of his warp. A town registers itself in OnCreate,
 * so instance refers to the one created last.
 */
#pragma once
#include "engine/component.h"

template <class T>
class Kind;

// A hero in a town.
class WorldMap_PC_LobbyController : public Component {
 public:
  static void Describe(Kind<WorldMap_PC_LobbyController>&) {}

  void SetIsWarp(bool on, int request) {
    isWarp = on;
    warpPacketCode = request;
  }

  bool isWarp = false;
  // Stays -1 until the first SetIsWarp, which sets it together with isWarp.
  int warpPacketCode = -1;
};

// The owner of a town.
class WorldMapLobby : public Component {
 public:
  static inline Ref<WorldMapLobby> instance;

  static void Describe(Kind<WorldMapLobby>&) {}
  void OnCreate() override { instance = *this; }

  Ref<WorldMap_PC_LobbyController> GetLocalPlayerController() const { return localPlayer; }

  Ref<WorldMap_PC_LobbyController> localPlayer;
};
