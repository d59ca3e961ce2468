#include "features/free_battle/ui_pvp_arena.h"

COMPONENT(UI_PvpArena);
