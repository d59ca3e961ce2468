/*
 * Registers PC_AI as a component, so that objects can carry it.
 */
#include "combat/heroes/pc_ai.h"

COMPONENT(PC_AI);
