#pragma once
#include "practice/field/zone.h"

namespace practice {

class ZoneMonster;

// Experience, gold and loot; a new level heals the hero, and those around see it.
void Reward(Zone& zone, ZoneHero& killer, const ZoneMonster& slain);

} // namespace practice
