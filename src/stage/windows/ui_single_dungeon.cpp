/*
 * Gives the COMPONENT macro the dungeon list declared in the header.
 */
#include "stage/windows/ui_single_dungeon.h"

COMPONENT(UI_SingleDungeon);
