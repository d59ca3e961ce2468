#pragma once
#include "core/helpers/hook.h"

// Questions of the HUD about quests, towns and fields. Each hook is defined in the file that can answer it.

// Returns true until the player has done the quest that unlocks the demon form.
inline constinit Hook<bool()> IsDemonFormLocked;
// Called when the player has found the button for the demon form.
inline constinit Hook<void()> EndDemonFormGuide;
// If the hero is in a town, tells the player that he can't fight there, and returns true.
inline constinit Hook<bool()> RefuseFightInTown;
// Opens the window in which the player chooses whom his hero may attack.
inline constinit Hook<void()> OpenPkWindow;
