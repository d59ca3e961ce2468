#pragma once
#include "engine/scene/routine.h"

// Functions that towns and fields call when their scene begins.

// Creates the sound manager if there is none, and plays the scene's music from the next frame on.
Routine LoadSoundManager();
void StartQuestGuide(int level);
// Removes the loading screen and the black backgrounds. Call it when the player's hero is in the scene.
void LiftCovers();
