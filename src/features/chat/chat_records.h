#pragma once
#include <cstdint>
#include <string>

enum class e_chat_notice_alarm_type : std::int32_t {
  NONE,
  SYSTEM_NOTICE,
  NOTICE,
  CENTER_NOTICE,
  LEFT_NOTICE
};

// A line of the chat.
// Not built yet.
struct ChatMessage {
  std::string m_message;
  std::int32_t m_randomBossRegionId = 0;
  std::string m_monsterthumbnail_path{};
  e_chat_notice_alarm_type m_notice_alarm_type = e_chat_notice_alarm_type::NONE;
  std::int32_t m_chat_type = 0;
};

// Somebody to chat with.
// Not built yet.
struct ChatUserInfoData {
  std::string user_nick;
  bool isGuild_member = false;
  std::int32_t grade_in_guild = 0;
  std::string guild_mark;
  std::string guild_name;
};
