#pragma once
#include "features/chat/chatting_manager.h"

// Returns the lines that the chat has received since the last call, the oldest first.
inline std::vector<std::string> TakeChatLines() {
  ChattingManager& chat = *ChattingManager::instance;
  while (chat.UpdateQueueChatMessage()) {
  }
  std::vector<std::string> lines;
  for (const auto& line : chat.GetLastMessage(e_chatting_type::CHATTING_ALL, SIZE_MAX))
    lines.insert(lines.begin(), line->m_message);
  chat.ClearList(e_chatting_type::CHATTING_ALL);
  return lines;
}
