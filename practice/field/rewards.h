#pragma once
#include "practice/field/zone.h"
#include "tables/rows/kinds/status_option_type.h"

namespace practice {

class ZoneMonster;

// Gives experience, gold and loot. A new level heals the hero, and clients that see him are notified.
void Reward(Zone& zone, ZoneHero& killer, const ZoneMonster& slain);

// Returns the players' heroes of the killer's party, without the killer, who have hit the monster, too.
std::vector<std::shared_ptr<ZoneHero>> HelpersOf(const Zone& zone, const ZoneMonster& slain,
                                                 const ZoneHero& killer);

// Returns the factor by which equipment and buffs raise what the hero gains of something; 1 without them.
float OwnShare(Hero& hero, StatusOptionType stat);

} // namespace practice
