#pragma once
#include "engine/base/math.h"
#include "world/hero/errands.h"

struct QuestInfo;

// Return the current state of the player's hero, and of one of his quests, for `Errands`.
HeroNow LookAtHero();
HeroNow::Quest FactsOf(const QuestInfo& quest);

// Returns the middle of the safe zone of the hero's field, or a zero vector if there is none.
Vec3 MiddleOfSafeZone();
bool IsHeroUnderWay(); // returns true if the hero walks or is on AUTO
