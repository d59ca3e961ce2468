/*
 * Gives the COMPONENT macro the class whose OnCreate sets the shared instance.
 */
#include "stage/windows/ui_dungeon_manager.h"

COMPONENT(UI_DungeonManager);
