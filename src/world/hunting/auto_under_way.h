#pragma once
#include "player/account/path_go_to.h"

// Returns the AUTO that the hero takes along if the player sends him elsewhere: his present one, or that of
// the player's last order, or that of the quest that he follows. Without automatic quests, only a hunt that
// isn't done brings AUTO.
HeroAuto AutoUnderWay();
// Switches AUTO on again where the hero has arrived or was stopped, if he can hunt or gather there.
void GoOnWithAuto(HeroAuto before);
// Returns true if a monster is near the player's hero.
bool IsPreyNear();
