#pragma once
#include <cstdint>

// Rows that the code of several rooms names.
inline constexpr std::int32_t teleportTicket = 57001001; // an item
inline constexpr std::int32_t privateLobbyRegion = 1000, guildLobbyRegion = 1100;
