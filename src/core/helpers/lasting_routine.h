#pragma once
#include "engine/scene/routine.h"

// For a routine that has to finish, whatever windows and scenes open and close.
void StartLastingRoutine(Routine routine);
