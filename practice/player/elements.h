#pragma once
#include <array>

#include "protocol/items/item_records.h"

struct TableDataBaseItem;

namespace practice {

class HeroStats;

// Returns the element that equipment of this row has, with its points, or an empty one below grade 4.
CSPACKET_ATTRIBUTE ElementOf(const TableDataBaseItem& row);

// Shares of an attack's damage, for the elements human, dragon, demon and taoist.
using ElementShares = std::array<float, 4>;
ElementShares ElementAttack(const HeroStats& stats); // added to the hero's attacks
ElementShares ElementDefence(const HeroStats& stats); // subtracted from the shares of enemies' attacks

} // namespace practice
