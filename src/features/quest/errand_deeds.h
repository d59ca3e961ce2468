#pragma once
#include "engine/scene/component.h"
#include "world/hero/errands.h"

struct QuestInfo;

// Describes the hero to `Errands`, and carries out the errands that they return.

HeroNow LookAtHero();
HeroNow::Quest FactsOf(const QuestInfo& quest);
bool IsHeroUnderWay(); // returns true if the hero walks or is on AUTO

Routine FollowErrands(); // runs as long as the game
Routine RemindIfIdle(); // soon tells the player how to go on, unless the hero has set out by then
