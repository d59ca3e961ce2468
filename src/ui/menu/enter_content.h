#pragma once
#include "core/helpers/hook.h"
#include "tables/rows/kinds/single_dungeon_type.h"

// Enters that game mode of single play. If this isn't possible, tells the player why and returns false.
inline constinit Hook<bool(SingleDungeonType content)> EnterContent;
// Enters that game mode from the lobby of another one. If this isn't possible, tells the player why and
// returns false.
inline constinit Hook<bool(SingleDungeonType content)> ChangeContent;
