#include "features/chat/chat_display.h"

#include "engine/scene/scene.h"
#include "features/chat/ui_chatting.h"

void StopChat() {
  if (UI_Chatting::instance) UI_Chatting::instance->StopChat_UI();
}

void RestartChat() {
  if (UI_Chatting::instance) UI_Chatting::instance->StartChat_UI(ActiveScene());
}
