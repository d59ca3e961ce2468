#pragma once
#include "engine/scene/component.h"

Routine FollowErrands(); // carries out the hero's `Errands`, as long as the game runs
Routine RemindIfIdle(); // soon tells the player how to go on, unless the hero has set out by then
