#pragma once
#include "practice/field/zone.h"

// Moves a hero to another place without his client, which then only sends requests.
inline void Stand(practice::WorldService& world, practice::WorldClient& client, std::int32_t region,
                  vector2 position) {
  practice::Player& player = *client.player;
  world.Warp(client, region, position);
  world.Leave(client);
  player.whereabouts = std::exchange(player.warp, std::nullopt);
  player.location.position = position;
  world.Arrive(client);
  if (client.place->Kind() == practice::PlaceKind::Field) practice::Zone(world, *client.place).Load(client);
}
