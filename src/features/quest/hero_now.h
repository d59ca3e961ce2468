#pragma once
#include "engine/base/math.h"
#include "world/hero/errands.h"

struct QuestInfo;

// Both describe the present to `Errands`: the player's hero, and one of his quests.
HeroNow LookAtHero();
HeroNow::Quest FactsOf(const QuestInfo& quest);

// Returns the middle of the safe zone of the hero's field, or a zero vector if there is none.
Vec3 MiddleOfSafeZone();
bool IsHeroUnderWay(); // returns true if the hero walks or is on AUTO
