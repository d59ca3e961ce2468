#include "features/chat/chat_display.h"

#include "engine/scene/scene.h"
#include "features/chat/ui_chatting.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"

namespace {

const DefineHook hideChat(HideChat, [](bool hidden) { hidden ? StopChat() : RestartChat(); });
const DefineHook resumeChat(ResumeChat, [](std::string_view scene) {
  if (UI_Chatting::instance) UI_Chatting::instance->SetChattingState(scene);
});

} // namespace

void StopChat() {
  if (UI_Chatting::instance) UI_Chatting::instance->StopChat_UI();
}

// While the shop is open, the chat stays hidden, even if a window on top of the shop closes.
void RestartChat() {
  if (UI_Chatting::instance && !IsOpen(Page::Shop)) UI_Chatting::instance->StartChat_UI(ActiveScene());
}
