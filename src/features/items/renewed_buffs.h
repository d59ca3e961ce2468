#pragma once
#include <cstdint>
#include <set>

// In the edition KW the player chooses the items that are used again whenever their buffs end. By table id:
// ThisAccount().Of<RenewedBuffs>().items.
struct RenewedBuffs {
  std::set<std::int32_t> items;
};

// Whether that one can be chosen at all.
bool CanBeRenewed(std::int32_t item);
// Whether he has chosen that one.
bool IsRenewed(std::int32_t item);
// One of the hero's has ended: its item is used again, if the player wants that and has another.
void RenewBuff(std::int32_t buff);
