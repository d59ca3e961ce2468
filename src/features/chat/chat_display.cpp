#include "features/chat/chat_display.h"

#include "engine/scene/scene.h"
#include "features/chat/ui_chatting.h"
#include "features/shop/ui_store_manager.h"

void StopChat() {
  if (UI_Chatting::instance) UI_Chatting::instance->StopChat_UI();
}

// The shop and its draws keep it away, whatever ends over them.
void RestartChat() {
  const auto shop = UI_StoreManager::instance;
  if (UI_Chatting::instance && !(shop && shop->IsShop)) UI_Chatting::instance->StartChat_UI(ActiveScene());
}
