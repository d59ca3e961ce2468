#pragma once
#include <cstdint>

// Buffs of an event, which change the shop for a while.
namespace practice {

struct Player;

constexpr std::uint16_t discountBuff = 1; // lowers prices in crystals
constexpr std::uint16_t limitBuff = 2; // lets the player reset the limit of one ware

bool HasSpecialBuff(Player& player, std::uint16_t buff);
// Returns false if the player doesn't have the buff.
bool EndSpecialBuff(Player& player, std::uint16_t buff);

} // namespace practice
