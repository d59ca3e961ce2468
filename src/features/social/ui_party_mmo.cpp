/*
 * Registers UI_Party_mmo as a component; its methods are inline in the header.
 */
#include "features/social/ui_party_mmo.h"

COMPONENT(UI_Party_mmo);
