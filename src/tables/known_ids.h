#pragma once
#include <cstdint>

// Ids of table rows that several directories use.
inline constexpr std::int32_t teleportTicket = 57001001; // an item
// Rows of System_Client_Command.
inline constexpr std::int32_t closedTestCommand = 13; // 1: nobody can pay real money
inline constexpr std::int32_t growthCommand = 71; // whether sets and the experience of items are shown
inline constexpr std::int32_t bindingCommand = 77; // 1: wearing a piece binds it to its owner
// Rows of ShopCategory.
inline constexpr std::int32_t crystalCategory = 2, goldCategory = 5, materialCategory = 10;
// Regions.
inline constexpr std::int32_t privateLobbyRegion = 1000, guildLobbyRegion = 1100, townRegion = 2100,
                              mineRegion = 100001, battleRegion = 100002;
