#include "features/shop/ui_store_manager.h"

#include "engine/scene/kind.h"

COMPONENT(UI_StoreManager);
