#include "features/chat/system_notice.h"

#include "features/chat/ui_chatting.h"

void PostSystemNotice(const std::string& text) {
  if (!UI_Chatting::instance) return;
  ChattingManager& chat = UI_Chatting::instance->chat_manager;
  chat.RegisterQueueChatMessage(
      chat.CreateChatData_SystemNotice(text, e_chat_notice_alarm_type::SYSTEM_NOTICE));
}
