/*
 * Gives the COMPONENT macro the board for entering a raid.
 */
#include "stage/windows/ui_dungeon_sign_board.h"

COMPONENT(UI_DungeonSignBoard);
