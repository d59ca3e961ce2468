#include "features/chat/system_notice.h"

#include "features/chat/chatting_manager.h"

void PostSystemNotice(const std::string& text) {
  if (!ChattingManager::instance) return;
  ChattingManager& chat = *ChattingManager::instance;
  chat.RegisterQueueChatMessage(
      chat.CreateChatData_SystemNotice(text, e_chat_notice_alarm_type::SYSTEM_NOTICE));
}
