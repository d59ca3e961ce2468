#pragma once
#include "practice/player/hero.h"

namespace practice {

// Creates a hero of level 1 with a plain weapon, helmet, armour and some potions.
Hero NewHero(std::int32_t heroClass);
// Creates the hero of an ordinary player of that level. He wears the rewards of quests and equipment whose
// grade rises every 10 levels, and has refined it a little. His points are placed evenly, which is better
// than not at all and worse than what his class needs.
Hero OrdinaryHero(std::int32_t heroClass, int level);
// Gives a beginner who only has experience the equipment, points and skills of an ordinary hero.
void EquipForLevel(Hero& hero);
// Creates the hero of a player who only follows the quests. He wears their rewards, and has placed no points.
Hero NeglectedHero(std::int32_t heroClass, int level);
// Creates a hero for trying everything: a high level, all skills, savings, and every kind of item.
Hero GrownHero(std::int32_t heroClass);
// Spends nearly all points, as somebody does who has played for months. Leaves a few for trying things out.
void SpendPoints(Hero& hero);
// Adapts a saved hero to the present tables: removes skills and titles that no longer exist, and adds new
// skills.
void FollowTables(Hero& hero);

} // namespace practice
