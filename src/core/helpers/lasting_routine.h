#pragma once
#include "engine/scene/routine.h"

// For what must go on whichever windows and scenes come and go.
void StartLastingRoutine(Routine routine);
