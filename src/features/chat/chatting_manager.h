#pragma once
#include <memory>
#include <string>
#include <vector>

#include "features/chat/chat_records.h"

// Makes the lines of the chat.
// Not built yet.
class ChattingManager {
 public:
  // None for a region that the tables don't know.
  std::shared_ptr<ChatMessage> CreateChatData_SystemRandomBoss(int /*region*/, bool /*show*/) { return {}; }
  std::shared_ptr<ChatMessage> CreateChatData_SystemNotice(const std::string& text,
                                                           e_chat_notice_alarm_type alarm) {
    return std::make_shared<ChatMessage>(ChatMessage{.m_message = text, .m_notice_alarm_type = alarm});
  }
  std::shared_ptr<ChatMessage> GuildApprovalOrRefuse(const std::string& text) {
    const auto message = std::make_shared<ChatMessage>();
    message->m_message = text;
    return message;
  }
  void RegisterQueueChatMessage(std::shared_ptr<ChatMessage> message) { queue.push_back(std::move(message)); }

  std::vector<std::shared_ptr<ChatMessage>> queue; // waiting to be shown
  std::shared_ptr<ChatMessage> CreateChatData_SystemRandomBoss_Show(int /*boss*/) { return {}; }
  void ShowSystemNoticeInChatWindow(const std::string& text) {
    queue.push_back(std::make_shared<ChatMessage>(ChatMessage{.m_message = text}));
  }
  void ShowMovePopup(int /*text*/) {}
};
