/*
 * Registers the arena's UI_PvpArena component with the engine's scene system.
 */
#include "features/arena/ui_pvp_arena.h"

COMPONENT(UI_PvpArena);
