#pragma once
#include "core/helpers/hook.h"

// Questions of the HUD about quests, towns and fields. Each hook is defined in the file that can answer it.

// Returns true until the player has done the quest that unlocks the demon form.
inline constinit Hook<bool()> IsDemonFormLocked;
inline constinit Hook<void()> EndDemonFormGuide; // called when the player has found the button
// Tells the player in a town that nobody fights there. Returns false elsewhere.
inline constinit Hook<bool()> RefuseFightInTown;
// Opens the window in which the player chooses whom his hero may attack.
inline constinit Hook<void()> OpenPkWindow;
