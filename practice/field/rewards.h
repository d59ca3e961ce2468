#pragma once
#include "practice/field/zone.h"
#include "tables/rows/kinds/status_option_type.h"

namespace practice {

class ZoneMonster;

// Gives experience, gold and loot. A new level heals the hero, and clients that see him are notified.
void Reward(Zone& zone, ZoneHero& killer, const ZoneMonster& slain);

// Returns the hero who counts as the monster's killer, or null. This is the hero who made the last hit, or
// the player whom he follows if he is a bot. If there is no such player, or he has done too little against a
// boss, the player with the most hits counts.
std::shared_ptr<ZoneHero> KillerOf(const Zone& zone, const ZoneMonster& slain);
// Returns the other players' heroes who have hit the monster and are paid, too: those of the killer's party,
// and for a boss everybody who has done his part.
std::vector<std::shared_ptr<ZoneHero>> HelpersOf(const Zone& zone, const ZoneMonster& slain,
                                                 const ZoneHero& killer);
// Returns the killer and his helpers, or an empty list if `killer` is null.
std::vector<std::shared_ptr<ZoneHero>> HuntersOf(const Zone& zone, const ZoneMonster& slain,
                                                 const ZoneHero* killer);

// Returns how many of the red crystals in a field the player may take. They are sold for money, so he finds
// only a few a day.
std::uint32_t FindRedCrystals(const WorldService& world, Player& player, std::uint32_t amount);

// Returns the factor by which the hero's own equipment and buffs raise his gains, such as gold; 1 without
// them. Bonuses that others share, such as the party's, aren't included.
float OwnShare(Hero& hero, StatusOptionType stat);

} // namespace practice
