#pragma once
#include "engine/scene/routine.h"

// Starts a routine that continues when windows close or the scene changes.
void StartLastingRoutine(Routine routine);
