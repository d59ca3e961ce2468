/*
 * Gives the COMPONENT macro a HUD whose methods are inline in its header.
 */
#include "stage/windows/ui_boss_event_dungeon.h"

COMPONENT(UI_BossEventDungeon);
