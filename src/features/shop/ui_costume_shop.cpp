/*
 * Init closes the shop through SupportManager, then destroys its own object.
 */
#include "features/shop/ui_costume_shop.h"

#include "ui/hub/support_manager.h"

COMPONENT(UI_CostumeShop);

void UI_CostumeShop::Init() {
  SupportManager::instance->CloseCostumeShop();
  Object().Destroy();
}
