#pragma once
#include <cstdint>

enum class WorldMap_CM_Protocol : std::uint32_t;

// The player's wallet makes, unlocks or locks the token of the piece that stands on its board, as the
// request's id says. No provider of wallets can be had here: this one signs nothing.
void AskWallet(WorldMap_CM_Protocol change);
