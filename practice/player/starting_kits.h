#pragma once
#include "practice/player/hero.h"

namespace practice {

// Level 1, in plain weapon, helmet and armour, with some potions.
Hero NewHero(std::int32_t heroClass);
// For trying everything at once: a high level, all skills, a full purse, and every kind of item.
Hero GrownHero(std::int32_t heroClass);

} // namespace practice
