#pragma once
#include "practice/world_service.h"

// All in a player's world read in the chat what luck he has had with a piece, if its row says that it is
// worth telling of. Who doesn't want to be named there isn't.
struct TableDataEventRoulette;

namespace practice {

void TellOfFind(WorldService& world, const Player& finder, std::uint32_t item, std::int32_t monster = 0);
void TellOfEnchanting(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                      bool isGreat);
void TellOfTranscending(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                        std::uint8_t what);
void TellOfCombining(WorldService& world, const Player& owner, std::uint32_t item); // what it has become
void TellOfLevel(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece);
void TellOfPrize(WorldService& world, const Player& winner,
                 const TableDataEventRoulette& prize); // of a wheel
void TellOfGem(WorldService& world, const Player& owner, std::int32_t gem); // only of the best kinds

} // namespace practice
