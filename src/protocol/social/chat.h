/*
 * Describes the messages exchanged with the chat server: signing in, channel, party, guild and
 * whispered chat, character details and blocked users. Requests derive from ChatRequestPacket and
 * what the server sends from ChatReceivePacket, and each Layout fixes the order of the fields for
 * both directions. Small records such as attributes and blocked users are built into larger
 * messages through their own Layout. Guild details are optional in one message and always present
 * in another, so similar types are not interchangeable.
 */
#pragma once
#include "protocol/wire/chat_packet.h"

// Signing in to the chat server, and the players' messages to one another.
void AddChatMessages(ChatMessageTable& table);

namespace CHAT {

// Encrypted with the server's public key when sent.
struct Request_AccountCheckIn : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::uint64_t accountID = 0;
  std::uint64_t tokenID = 0;
  std::uint8_t reconnect = 0; // 1 when the connection was lost
  void Layout(Codec& io) override { io(accountID, tokenID, reconnect); }
};

struct Receive_AccountCheckIn : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint16_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

struct Request_KeepAlive : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
};

struct Receive_KEEPALIVE : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
};

struct Receive_Error : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // Tells which request the error belongs to, since chat replies are not paired with requests in
  // the message table.
  std::uint32_t packetID = 0; // the request that failed
  std::uint16_t errorCode = 0;
  void Layout(Codec& io) override { io(packetID, errorCode); }
};

struct Receive_SystemMsg : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t msgId = 0; // id of a text, or of the region in which a boss appears
  std::uint8_t msgType = 0; // 0 text, 1 boss with its time, 2 boss that is coming
  // The id arrives before the type that gives it its meaning, so read both before looking up a
  // text or a region.
  void Layout(Codec& io) override { io(msgId, msgType); }
};

// Built into CSPACKET_EQUIP_ITEM, where it is repeated seven times; a field added here lengthens
// each item by seven such fields.
struct CSPACKET_RANDOMOPTION {
  std::uint8_t index = 0;
  std::uint32_t id = 0;
  float value = 0;
  void Layout(Codec& io) { io(index, id, value); }
};

// Also part of several item announcements, so a change here alters their layout as well.
struct CSPACKET_ATTRIBUTE {
  std::uint32_t id = 0;
  float value = 0;
  void Layout(Codec& io) { io(id, value); }
};

} // namespace CHAT

struct Request_ChatChannelEnter : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
};

struct Receive_ChatChannelEnter : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // 16 bits here, but 32 bits in Request_ChatChannelChange. The widths belong to the messages and
  // must not be made equal on one side only.
  std::uint16_t channel_id = 0; // from 0
  void Layout(Codec& io) override { io(channel_id); }
};

struct Request_ChatChannelChange : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::uint32_t channelID = 0;
  void Layout(Codec& io) override { io(channelID); }
};

struct Receive_ChatChannelChange : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // The empty braces set the enum to its zero value until a message is read.
  e_chat_channel_chagne_result result{};
  void Layout(Codec& io) override;
};

struct Request_ChatChannel : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::string chat_message;
  void Layout(Codec& io) override { io(chat_message); }
};

struct Receive_ChatChannel : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t character_index = 0; // the speaker's class
  std::string user_nickname;
  std::string chat_msg;
  // The speaker's class comes first, then the name, then the text. Name and text are both strings,
  // so swapping them would go unnoticed by the compiler.
  void Layout(Codec& io) override { io(character_index, user_nickname, chat_msg); }
};

struct Request_ChatParty : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::string chat_message;
  void Layout(Codec& io) override { io(chat_message); }
};

// Same fields in the same order as Receive_ChatChannel, but a separate type, so a handler can tell
// party chat from channel chat without looking at the id.
struct Receive_ChatParty : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t character_index = 0;
  std::string user_nickname;
  std::string chat_msg;
  void Layout(Codec& io) override { io(character_index, user_nickname, chat_msg); }
};

struct Request_ChatGuild : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::string chat_message;
  void Layout(Codec& io) override { io(chat_message); }
};

struct Receive_ChatGuild : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t character_index = 0;
  std::uint8_t gradeInGuild = 0;
  std::string user_nickname;
  std::string chat_msg;
  // The grade stands between class and name, so this message cannot be read with the layout of
  // channel or party chat.
  void Layout(Codec& io) override { io(character_index, gradeInGuild, user_nickname, chat_msg); }
};

struct Receive_ChatGuildHistory : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t character_index = 0;
  std::uint8_t gradeInGuild = 0;
  std::string user_nickname;
  std::string chat_msg;
  // Added after the fields of Receive_ChatGuild, because an old line needs its own time; a live
  // guild message has no time field.
  std::uint64_t chat_time_sec = 0;
  void Layout(Codec& io) override {
    io(character_index, gradeInGuild, user_nickname, chat_msg, chat_time_sec);
  }
};

struct Request_ChatWhisper : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::string receiver_user_nickname;
  std::string chat_message;
  // The receiver goes first and the text second; the reply type names the sender instead.
  void Layout(Codec& io) override { io(receiver_user_nickname, chat_message); }
};

struct Receive_ChatWhisper : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t character_index = 0;
  std::string sender_user_nickname;
  std::string chat_msg;
  bool isGuildMember = false;
  std::uint8_t gradeInGuild = 0; // this and the next two fields are only sent for members of a guild
  std::string guild_name;
  std::uint32_t guild_mark_id = 0;
  void Layout(Codec& io) override {
    io(character_index, sender_user_nickname, chat_msg, isGuildMember);
    // The flag has to be read in the call before, as it decides whether three more fields follow.
    // For a player without a guild the message ends at the flag, and the three fields keep their
    // defaults of 0 and empty text.
    if (isGuildMember) io(gradeInGuild, guild_name, guild_mark_id);
  }
};

struct Request_ChatWhisperInfo : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::string receiver_user_nickname;
  void Layout(Codec& io) override { io(receiver_user_nickname); }
};

struct Receive_ChatWhisperInfo : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t character_index = 0;
  std::string user_nickname;
  bool isGuildMember = false;
  std::uint8_t gradeInGuild = 0;
  std::string guild_name;
  std::uint32_t guild_mark_id = 0;
  void Layout(Codec& io) override {
    // Unlike Receive_ChatWhisper, the guild fields are part of the message even when the flag is
    // false. Making them conditional here would shift the reading of everything after the flag.
    io(character_index, user_nickname, isGuildMember, gradeInGuild, guild_name, guild_mark_id);
  }
};

struct Request_ChatCharacterInfo : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::string user_nickname;
  void Layout(Codec& io) override { io(user_nickname); }
};

struct CSPACKET_EQUIP_ITEM {
  std::uint64_t uniqueID = 0;
  std::uint32_t itemID = 0;
  std::uint8_t quality_grade = 0;
  std::uint16_t level = 0;
  // Always seven entries, so unused ones are still present. They need no braces to start at zero,
  // since the record initializes its own fields.
  std::array<CHAT::CSPACKET_RANDOMOPTION, 7> list_random_option;
  CHAT::CSPACKET_ATTRIBUTE attribute;
  // The braces matter here: plain integers in a std::array would otherwise start with undefined
  // values.
  std::array<std::uint32_t, 4> list_jewel{};
  void Layout(Codec& io);
};

struct Receive_ChatCharacterInfo : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string user_nickname;
  std::uint32_t character_index = 0;
  std::uint32_t level = 0;
  std::uint32_t battle_power = 0;
  // Varies in length, unlike the fixed arrays inside each item.
  std::vector<CSPACKET_EQUIP_ITEM> listEquipItem;
  bool isGuildMember = false;
  std::uint8_t gradeInGuild = 0;
  std::string guild_name;
  std::uint32_t guild_mark_id = 0;
  void Layout(Codec& io) override;
};

struct CSPACKET_CHAT_BLOCK_USER {
  std::uint32_t char_type = 0;
  std::string block_nick;
  void Layout(Codec& io) {
    io(char_type);
    // Goes through FixedText with 60, not the ordinary form for strings. Passing the name to a
    // plain call instead would change the layout of each message that contains this record.
    io.FixedText(block_nick, 60);
  }
};

struct Receive_ChatBlockUserInfo : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::vector<CSPACKET_CHAT_BLOCK_USER> listInfo;
  void Layout(Codec& io) override { io(listInfo); }
};

struct Request_ChatBlockUserRegist : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  // Blocking sends the whole record, class included, while Request_ChatBlockUserDelete sends just
  // the nickname in the ordinary string form.
  CSPACKET_CHAT_BLOCK_USER info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_ChatBlockUserRegist : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  CSPACKET_CHAT_BLOCK_USER info;
  void Layout(Codec& io) override;
};

struct Request_ChatBlockUserDelete : ChatRequestPacket {
  using ChatRequestPacket::ChatRequestPacket;
  std::string user_nickname;
  void Layout(Codec& io) override { io(user_nickname); }
};

struct Receive_ChatBlockUserDelete : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string user_nickname;
  void Layout(Codec& io) override { io(user_nickname); }
};
