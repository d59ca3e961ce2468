#pragma once
#include "tables/rows/kinds/single_dungeon_type.h"

// Into that content of single play. False when it is refused, of which the player is told.
bool EnterContent(SingleDungeonType content);
// The same from the lobby of another content.
bool ChangeContent(SingleDungeonType content);
