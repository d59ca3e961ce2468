#pragma once
#include "practice/field/zone.h"
#include "tables/rows/kinds/status_option_type.h"

namespace practice {

class ZoneMonster;

// Experience, gold and loot; a new level heals the hero, and those around see it.
void Reward(Zone& zone, ZoneHero& killer, const ZoneMonster& slain);

// Returns the players' heroes of the killer's party, without the killer, who have hit the monster, too.
std::vector<std::shared_ptr<ZoneHero>> HelpersOf(const Zone& zone, const ZoneMonster& slain,
                                                 const ZoneHero& killer);

// What he gains of something, by his equipment and his buffs: 1 is the usual.
float OwnShare(Hero& hero, StatusOptionType stat);

} // namespace practice
