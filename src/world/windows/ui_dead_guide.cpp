/*
 * Registers the component, whose methods in the header have empty bodies.
 */
#include "world/windows/ui_dead_guide.h"

COMPONENT(UI_DeadGuide);
