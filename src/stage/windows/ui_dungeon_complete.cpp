/*
 * Gives the COMPONENT macro the window that reports a dungeon's end.
 */
#include "stage/windows/ui_dungeon_complete.h"

COMPONENT(UI_DungeonComplete);
