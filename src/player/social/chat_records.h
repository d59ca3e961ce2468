#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/enum_names.h"
#include "protocol/guild/guild_war_state.h"

namespace CommonClass {
struct ItemInfo;
}

// Kinds of lines, and the tabs that store them.
NAMED_ENUM(e_chatting_type, std::int32_t, CHATTING_ALL, CHATTING_COMMON, CHATTING_PARTY, CHATTING_GUILD,
           CHATTING_WHISPER, CHATTING_SYSTEM, CHATTING_MEGAPHONE, CHATTING_BLACK_LIST, CHATTING_SYSTEM_GUILD,
           CHATTING_SYSTEM_CONNECT, CHATTING_GLOBAL_COMMON)

// Subject of a line that the game has written.
NAMED_ENUM(e_chat_systemMsg_type, std::int32_t, NONE, CHAT_SYSTEM_MSG_NOTICE, CHAT_SYSTEM_MSG_GETITEM,
           CHAT_SYSTEM_MSG_RANDOMBOSS, CHAT_SYSTEM_MSG_RANDOMBOSS_SHOW,
           CHAT_SYSTEM_MSG_GUILD_WAR_BATTLE_START, CHAT_SYSTEM_MSG_GUILD_WAR_INFO,
           CHAT_SYSTEM_MSG_GUILD_WAR_USER_WIN_LOSE, CHAT_SYSTEM_MSG_GUILD_WAR_REGULAR_REPORT,
           CHAT_SYSTEM_MSG_GUILD_WAR_NOMACTHING, CHAT_SYSTEM_MSG_GUILD_OCCUPY_RANK_CHANGE,
           CHAT_SYSTEM_MSG_CONNECT_GUILD_MEMBER, CHAT_SYSTEM_MSG_CONNECT_FRIEND,
           CHAT_SYSTEM_MSG_GUILD_HISTORY, CHAT_SYSTEM_MSG_GM_NOTICE, CHAT_SYSTEM_MSG_SHARE_ITEM_INFO,
           CHAT_SYSTEM_MSG_CHAR_POS_SHARING, CHAT_SYSTEM_MSG_ENCHANT_ITEM, CHAT_SYSTEM_MSG_TRANSCEND_ITEM,
           CHAT_SYSTEM_MSG_GET_ROULETTE_REWARD, CHAT_SYSTEM_MSG_JEWEL_UPGRADE, CHAT_SYSTEM_MSG_ITEM_UPGRADE,
           CHAT_SYSTEM_MSG_ITEM_LEVELUP)

// How a line is shown outside the chat, if at all.
NAMED_ENUM(e_chat_notice_alarm_type, std::int32_t, NONE, SYSTEM_NOTICE, NOTICE, CENTER_NOTICE, LEFT_NOTICE)

// A line of the chat. Texts of players are stored as they were sent: see `AsSent`.
struct ChatMessage {
  std::string m_user_nick{}; // empty for lines of the game
  std::int32_t m_character_type = 0;
  e_chatting_type m_chat_type = e_chatting_type::CHATTING_ALL;
  std::int32_t m_chat_time = 0; // seconds; only set in the guild's history; nothing reads this
  std::string m_message{};
  e_chat_systemMsg_type m_system_msg_type = e_chat_systemMsg_type::NONE;
  e_chat_notice_alarm_type m_notice_alarm_type = e_chat_notice_alarm_type::NONE;

  std::int32_t m_get_item_id = 0;
  std::int32_t itemQuality = 0;
  std::int32_t m_get_item_attr_id = 0;
  float m_get_item_attr_value = 0;
  std::int32_t m_get_item_enchant_level = 0;
  std::int32_t m_get_item_value = 0; // number of items
  std::shared_ptr<CommonClass::ItemInfo> item_info{}; // equipment item that a player shows to others

  std::string m_whisper_targetId{}; // nickname of the player who gets the whisper
  bool m_isGuild = false; // the speaker is in a guild
  std::string m_guildName{};
  std::int32_t m_grade_in_guild = 0;
  std::string m_guild_mark{}; // name of a sprite

  GuildWarState guild_war_state = GuildWarState::NONE;
  std::int32_t m_randomBossRegionId = 0;
  bool isShowBoss = false; // the player can go to the boss
  std::string m_monsterthumbnail_path{};
  std::uint32_t m_registNo = 0; // number of a place that a player shares

  std::string serverName{}; // speaker's server, in the chat of all servers
  bool isTranslated = false;
  std::string translatedMessage{};
};
using SharedChatMessage = std::shared_ptr<ChatMessage>;

// A player to chat with.
struct ChatUserInfoData {
  std::string user_nick{};
  std::int32_t character_type = 0;
  bool isGuild_member = false;
  std::int32_t grade_in_guild = 0;
  std::string guild_mark{}; // name of a sprite
  std::string guild_name{};
};

struct ChatBlockUserData {
  std::string user_nick{};
  std::int32_t character_type = 0;
};
