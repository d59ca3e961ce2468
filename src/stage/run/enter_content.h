#pragma once
#include "tables/rows/kinds/single_dungeon_type.h"

// Enters that game mode of single play. If this isn't possible, tells the player why and returns false.
bool EnterContent(SingleDungeonType content);
// Same, but from the lobby of another game mode.
bool ChangeContent(SingleDungeonType content);
