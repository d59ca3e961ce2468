#pragma once
#include "practice/player/hero.h"

namespace practice {

// Level 1, in plain weapon, helmet and armour, with some potions.
Hero NewHero(std::int32_t heroClass);
// As a player of that level has him: a full set that gains a grade every 10 levels, and is refined a little
// further by then.
Hero OrdinaryHero(std::int32_t heroClass, int level);
// For trying everything at once: a high level, all skills, savings, and every kind of item.
Hero GrownHero(std::int32_t heroClass);
// One of an earlier server: skills and titles that the tables no longer have are gone, and he knows the new
// skills.
void FollowTables(Hero& hero);

} // namespace practice
