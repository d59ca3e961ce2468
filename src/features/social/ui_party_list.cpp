/*
 * Registers UI_PartyList as a component of the scene engine.
 */
#include "features/social/ui_party_list.h"

COMPONENT(UI_PartyList);
