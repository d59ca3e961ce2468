#pragma once
#include <cstdint>
#include <set>

// Items that are used again automatically when their buffs end, by table id. The player chooses them in the
// edition KW. Get them with ThisAccount().Of<RenewedBuffs>().
struct RenewedBuffs {
  std::set<std::int32_t> items;
};

// Returns true if the player may choose this item.
bool CanBeRenewed(std::int32_t item);
// Returns true if the player has chosen this item.
bool IsRenewed(std::int32_t item);
// Call when a buff of the hero has ended. Uses its item again if the player wants that and has one.
void RenewBuff(std::int32_t buff);
