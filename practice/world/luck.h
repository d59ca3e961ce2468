#pragma once
#include "practice/world_service.h"

// Lines in the chat about a player's luck with an item, for all players of his world. The item's row says
// whether it is worth a line. Players can choose not to be named.
struct TableDataEventRoulette;

namespace practice {

void TellOfFind(WorldService& world, const Player& finder, std::uint32_t item, std::int32_t monster = 0);
void TellOfEnchanting(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                      bool isGreat);
void TellOfTranscending(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                        std::uint8_t what);
void TellOfCombining(WorldService& world, const Player& owner, std::uint32_t item); // `item` is the result
void TellOfLevel(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece);
void TellOfPrize(WorldService& world, const Player& winner,
                 const TableDataEventRoulette& prize); // prize of a roulette
// Only announces gems of the best kinds.
void TellOfGem(WorldService& world, const Player& owner, std::int32_t gem);

} // namespace practice
