/*
 * Holds only the COMPONENT line; the header's OnCreate makes the latest view the shared instance.
 */
#include "features/items/character_view_manager.h"

COMPONENT(CharacterViewManager);
