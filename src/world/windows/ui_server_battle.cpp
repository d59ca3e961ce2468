/*
 * Registers the server battle panel as a component, with no widgets bound.
 */
#include "world/windows/ui_server_battle.h"

#include "engine/scene/kind.h"

COMPONENT(UI_ServerBattle);
