#pragma once
#include "engine/scene/routine.h"

// What towns and fields both do when their scene begins.

// Makes the sound manager unless there is one, and plays the scene's music from the next frame on.
Routine LoadSoundManager();
void StartQuestGuide(int level);
// Once the player's hero stands there.
void LiftCovers();
