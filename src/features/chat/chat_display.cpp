// Lets shared windows and other features hide the chat, and show it again.
#include "engine/scene/scene.h"
#include "features/chat/ui_chatting.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"

namespace {

// While the shop is open, the chat stays hidden, even if a window on top of the shop closes.
const DefineHook hideChat(HideChat, [](bool hidden) {
  const auto chat = UI_Chatting::instance;
  if (!chat) return;
  if (hidden) return chat->StopChat_UI();
  if (!IsOpen(Page::Shop)) chat->StartChat_UI(ActiveScene());
});
const DefineHook resumeChat(ResumeChat, [](std::string_view scene) {
  if (UI_Chatting::instance) UI_Chatting::instance->SetChattingState(scene);
});

} // namespace
