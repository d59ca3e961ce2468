#pragma once
#include <cstdint>

enum class WorldMap_CM_Protocol : std::uint32_t;

// Asks the player's wallet to create, unlock or lock the token of the item on KestrixBlackboard. `change` is
// the id of the request. No provider of wallets is available, so this wallet signs nothing.
void AskWallet(WorldMap_CM_Protocol change);
