#pragma once
#include "practice/world_service.h"

// Lines in the chat about a player's luck with an item, for all players of his world. The item's row says
// whether it is worth a line. Players can choose not to be named.
struct TableDataEventRoulette;

namespace practice {

void AnnounceFind(WorldService& world, const Player& finder, std::uint32_t item, std::int32_t monster = 0);
void AnnounceEnchanting(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                        bool isGreat);
void AnnounceTranscending(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                          std::uint8_t what);
void AnnounceCombining(WorldService& world, const Player& owner, std::uint32_t item); // `item` is the result
void AnnounceLevel(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece);
void AnnouncePrize(WorldService& world, const Player& winner,
                   const TableDataEventRoulette& prize); // prize of a roulette
// Only announces gems of the best kinds.
void AnnounceGem(WorldService& world, const Player& owner, std::int32_t gem);

} // namespace practice
