#pragma once
#include <memory>
#include <string>

#include "features/chat/chat_records.h"

// Makes the lines of the chat.
class ChattingManager {
 public:
  // None for a region that the tables don't know.
  std::shared_ptr<ChatMessage> CreateChatData_SystemRandomBoss(int /*region*/, bool /*show*/) { return {}; }
  std::shared_ptr<ChatMessage> GuildApprovalOrRefuse(const std::string& text) {
    const auto message = std::make_shared<ChatMessage>();
    message->m_message = text;
    return message;
  }
  void RegisterQueueChatMessage(std::shared_ptr<ChatMessage> /*message*/) {}
};
