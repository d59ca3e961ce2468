#pragma once
#include "core/helpers/hook.h"

// What the HUD asks of quests, towns and fields. The file that knows the answer defines each hook.

// The demon form is locked until its quest teaches it.
inline constinit Hook<bool()> IsDemonFormLocked;
inline constinit Hook<void()> EndDemonFormGuide; // the player has found the button
// Tells the player in a town that nobody fights there. Returns false elsewhere.
inline constinit Hook<bool()> RefuseFightInTown;
// Opens the window in which the player chooses whom his hero may attack.
inline constinit Hook<void()> OpenPkWindow;
