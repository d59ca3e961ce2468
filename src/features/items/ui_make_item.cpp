/*
 * Registers the item-making panel as a component; its behaviour is inline.
 */
#include "features/items/ui_make_item.h"

#include "engine/scene/kind.h"

COMPONENT(UI_MakeItem);
