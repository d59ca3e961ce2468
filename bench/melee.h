#pragma once
#include <cstdint>

#include "world/field/world_map_field_manager.h"

// The first field, with its HUD and without a server.
WorldMap_FieldManager& EnterMeadow();

// Sends what a server says about players who fight monsters around the hero, within his sight. There are
// three monsters for every two players.
class Melee {
 public:
  Melee(WorldMap_FieldManager& owner, std::uint32_t playerCount);

  // Each player strikes every two seconds, and each monster starts to walk every five.
  void PlayFrame();
  bool IsComplete() const;
  static bool IsHudLive();

 private:
  void Handle(ReceivePacket& message);
  void Strike(std::uint32_t number);
  void InvolveHero();

  WorldMap_FieldManager& field;
  std::uint32_t players, monsters;
  std::uint32_t frames = 0, strikes = 0, moves = 0;
  double strikesDue = 0, movesDue = 0;
};
