#pragma once
#include "practice/player/hero.h"

namespace practice {

// Level 1, in plain weapon, helmet and armour, with some potions.
Hero NewHero(std::int32_t heroClass);
// As a player of that level has him who follows the quests: he wears what they have paid, and pieces that
// gain a grade every 10 levels, refined a little further by then. His points are placed evenly: a middle
// between those who place none and those who know what their class needs.
Hero OrdinaryHero(std::int32_t heroClass, int level);
// The same for one who has been a beginner but for his experience.
void EquipForLevel(Hero& hero);
// As one has him who only follows the quests: in what they have paid, and without a point placed.
Hero NeglectedHero(std::int32_t heroClass, int level);
// For trying everything at once: a high level, all skills, savings, and every kind of item.
Hero GrownHero(std::int32_t heroClass);
// One of an earlier server: skills and titles that the tables no longer have are gone, and he knows the new
// skills.
void FollowTables(Hero& hero);

} // namespace practice
