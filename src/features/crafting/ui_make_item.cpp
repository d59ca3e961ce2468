#include "features/crafting/ui_make_item.h"

#include "engine/scene/kind.h"

COMPONENT(UI_MakeItem);
