#include "features/gacha/ui_world_map_inventory.h"

COMPONENT(UI_WorldMap_Inventory);
