/*
 * Ends the popup by telling SupportManager before destroying its own object.
 */
#include "features/shop/ui_popup_store.h"

#include "ui/hub/support_manager.h"

COMPONENT(UI_PopupStore);

void UI_PopupStore::CloseEvent() {
  SupportManager::instance->ClosePopupStore();
  Object().Destroy();
}
