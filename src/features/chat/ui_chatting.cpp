#include "features/chat/ui_chatting.h"

#include "core/helpers/lasting_instance.h"

COMPONENT(UI_Chatting);

void UI_Chatting::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  ChattingManager& chat = Object().GetOrAdd<ChattingManager>();
  chat.InitChattingManager();
  chat.RegistProhibitedWords();
}
