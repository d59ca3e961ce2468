/*
 * Describes what the chat server announces without being asked by a message listed here. The
 * messages are received only, and most consist of names and ids from which the client builds its
 * text. Item notices reuse the attribute record from the chat messages, and shared items and
 * positions use records from the item and hero headers. Many types look alike but differ in field
 * order or width, so each Layout must be followed as it stands.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/social/chat.h"

// The announcements of the chat server: players coming online, rare items, guild wars and raids, notices of
// the operator.
void AddChatNoticeMessages(ChatMessageTable& table);

struct Receive_ChatSystemGuildMemberConnect : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string nick;
  void Layout(Codec& io) override { io(nick); }
};

struct Receive_ChatSystemFriendConnect : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string nick;
  void Layout(Codec& io) override { io(nick); }
};

struct Receive_ChatSystemPunishmentInfo : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // 16 bits hold at most 65535 seconds, about 18 hours and 12 minutes, so a longer ban cannot be
  // expressed in this field.
  std::uint16_t rest_second = 0; // seconds until the player may chat again
  void Layout(Codec& io) override { io(rest_second); }
};

struct Receive_MegaPhone : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint8_t nMegaphoneType = 0;
  std::string m_swtrmsg;
  // The type precedes the text, so a handler has both before it chooses how to show the line.
  void Layout(Codec& io) override { io(nMegaphoneType, m_swtrmsg); }
};

struct Receive_Chat_System_Admin_Notice : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint8_t noticeType = 0;
  std::string noticeMsg;
  void Layout(Codec& io) override { io(noticeType, noticeMsg); }
};

struct Receive_ChatSystem_GM_Notify : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string chat_msg;
  void Layout(Codec& io) override { io(chat_msg); }
};

// Without fields, so it cannot say which recipient or message was meant.
struct Receive_POST_DEST_SIZE_FULL : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
};

struct Receive_ChatSystemGetItem : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string user_nickname;
  std::uint32_t itemId = 0;
  std::uint8_t quality_grade = 0;
  // Expands in place to an id and a float value, so the message has two fields here, between the
  // grade and the character type.
  CHAT::CSPACKET_ATTRIBUTE attribute;
  std::uint32_t characterType = 0;
  std::uint32_t monsterID = 0;
  void Layout(Codec& io) override {
    io(user_nickname, itemId, quality_grade, attribute, characterType, monsterID);
  }
};

struct Receive_System_Get_Item_Consume : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t itemID = 0;
  std::uint32_t itemValue = 0;
  // Comes third here, after item and value, while Receive_ChatSystemGetItem begins with the name.
  // The two layouts cannot share code.
  std::string nickname;
  std::uint32_t monsterID = 0;
  void Layout(Codec& io) override { io(itemID, itemValue, nickname, monsterID); }
};

struct Receive_System_Get_Roulette_Reward : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t rouletteID = 0;
  // 64 bits wide, unlike the 32-bit ids around it; storing it in one of those types could cut it
  // off.
  std::uint64_t param1 = 0;
  std::string nickname;
  void Layout(Codec& io) override { io(rouletteID, param1, nickname); }
};

// Carries an item id directly, where Receive_System_Get_Roulette_Reward carries a roulette id and
// a parameter.
struct Receive_Roulette : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t itemid = 0;
  std::string username;
  void Layout(Codec& io) override { io(itemid, username); }
};

struct Receive_System_Transcend_Item : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string nickName;
  std::uint32_t itemID = 0;
  // Stands before the quality grade. Both are single bytes, so exchanging them would keep the
  // message's length and only mix up the values.
  std::uint8_t transcendType = 0;
  std::uint8_t qualityGrae = 0;
  CHAT::CSPACKET_ATTRIBUTE attribute;
  std::uint32_t characterType = 0;
  void Layout(Codec& io) override {
    io(nickName, itemID, transcendType, qualityGrae, attribute, characterType);
  }
};

struct Receive_System_Enchant_Item : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string nickName;
  std::uint32_t itemID = 0;
  std::uint8_t enchantLevel = 0;
  std::uint8_t enchantResultType = 0; // 10 success, 20 great success
  std::uint8_t qualityGrae = 0;
  CHAT::CSPACKET_ATTRIBUTE attribute;
  std::uint32_t characterType = 0;
  void Layout(Codec& io) override {
    // Three single bytes follow the item id: level, result, quality. Level 7 with a great success
    // and quality 4 is passed as 7, 20, 4.
    io(nickName, itemID, enchantLevel, enchantResultType, qualityGrae, attribute, characterType);
  }
};

struct Receive_System_Item_LevelUp : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string wstrNickname;
  std::uint32_t itemID = 0;
  // One byte, so at most 255, whereas the level in CSPACKET_EQUIP_ITEM has 16 bits.
  std::uint8_t itemLevel = 0;
  void Layout(Codec& io) override { io(wstrNickname, itemID, itemLevel); }
};

// Same widths and order as Receive_System_Item_LevelUp; just the type tells whether the byte is a
// grade or a level.
struct Receive_System_Item_Upgrade : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string wstrNickname;
  std::uint32_t itemID = 0;
  std::uint8_t itemGrade = 0;
  void Layout(Codec& io) override { io(wstrNickname, itemID, itemGrade); }
};

struct Receive_System_Jewel_Upgrade : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string wstrNickname;
  // The id of the jewel, not of the equipment that holds it.
  std::uint32_t jewelItemID = 0;
  std::uint8_t jewelGrade = 0;
  void Layout(Codec& io) override { io(wstrNickname, jewelItemID, jewelGrade); }
};

struct Receive_ChatSystemShareItemInfo : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string nickname;
  // The item record of the game's own messages, not the shorter-named CSPACKET_EQUIP_ITEM of the
  // chat header. The two are different types and cannot be assigned to each other.
  CSPACKET_EQUIPITEMINFO sItem;
  std::uint32_t characterType = 0;
  void Layout(Codec& io) override { io(nickname, sItem, characterType); }
};

struct Receive_ChatSystemCharPositionSharing : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint8_t nChatType = 0;
  std::string nickname;
  std::uint32_t nRegistNo = 0;
  std::uint32_t nRegionCode = 0;
  vector2 vPosition;
  std::uint32_t characterType = 0;
  void Layout(Codec& io) override {
    // The layout is split into three calls because the nickname needs FixedText, and it must stay
    // between the chat type and the registration number. The same 60 is used for the names of
    // blocked users.
    io(nChatType);
    io.FixedText(nickname, 60);
    io(nRegistNo, nRegionCode, vPosition, characterType);
  }
};

struct Receive_ChatSystemGuildWarInfo : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint16_t guild_war_state = 0;
  void Layout(Codec& io) override { io(guild_war_state); }
};

struct Receive_ChatSystemGuildWarUserBattleStart : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string attacker;
  std::string defender;
  void Layout(Codec& io) override { io(attacker, defender); }
};

struct Receive_ChatSystemGuildWarUserWinLose : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // The flag comes before both names, so the result is known ahead of who fought.
  bool isSuccess = false;
  std::string attacker_nick;
  std::string defender_nick;
  std::uint16_t stars = 0;
  std::uint16_t destroyed_rate = 0;
  void Layout(Codec& io) override { io(isSuccess, attacker_nick, defender_nick, stars, destroyed_rate); }
};

struct Receive_ChatSystemGuildWarRegularReport : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string guild_name_1;
  std::uint16_t total_star_1 = 0;
  std::string guild_name_2;
  std::uint16_t total_star_2 = 0;
  // The fields alternate, name and stars of one guild and then of the other. Grouping both names
  // first would put a text where a number is expected.
  void Layout(Codec& io) override { io(guild_name_1, total_star_1, guild_name_2, total_star_2); }
};

// The killer comes first and the dead player second. The next type keeps this order although there
// the guild's member is the killer, so the member's place differs between the two.
struct Receive_ChatSystemGuildWarPkGuildMemberDeath : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string killer;
  std::string killed_member;
  void Layout(Codec& io) override { io(killer, killed_member); }
};

struct Receive_ChatSystemGuildWarPkGuildMemberKill : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string killer;
  std::string dead;
  void Layout(Codec& io) override { io(killer, dead); }
};

struct Receive_ChatSystem_Guild_War_NoMatching : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // Identifies the guild by a 64-bit key, while the notices about approval and exile give its
  // name.
  std::uint64_t nGuildKey = 0;
  void Layout(Codec& io) override { io(nGuildKey); }
};

struct Receive_ChatSystem_Guild_Approval_OK : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string m_wstrGuildName;
  void Layout(Codec& io) override { io(m_wstrGuildName); }
};

// Identical in its fields to the approval and exile notices. They stay separate types because
// nothing inside the message tells the outcomes apart.
struct Receive_ChatSystem_Guild_Approval_Refuse : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string m_wstrGuildName;
  void Layout(Codec& io) override { io(m_wstrGuildName); }
};

struct Receive_ChatSystem_Guild_Member_Exile : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string m_wstrGuildName;
  void Layout(Codec& io) override { io(m_wstrGuildName); }
};

struct Receive_Castle_Auction_Rank_Change : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::uint32_t messageID = 0; // id of a text
  void Layout(Codec& io) override { io(messageID); }
};

struct Receive_ChatSystem_GuildRaidOpne : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // An unsigned value, so subtracting a later time from it wraps around to a huge number; compare
  // before computing what remains.
  std::uint64_t finishTime = 0;
  void Layout(Codec& io) override { io(finishTime); }
};

struct Receive_ChatSystem_GuildRaidFinishTenMin : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  // Holds the finish time itself, not the ten minutes left, so the remaining time must be computed
  // on arrival.
  std::uint64_t finishTime = 0;
  void Layout(Codec& io) override { io(finishTime); }
};

struct Receive_ChatSystem_GuildRaidFinish : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
};

struct ReceiveChatSystemGuildHostileSet : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string guildName;
  std::string hostileGuildName;
  // The two names are not interchangeable: the first is the guild, the second the one that is
  // hostile to it.
  void Layout(Codec& io) override { io(guildName, hostileGuildName); }
};

struct ReceiveChatSystemFreeBattleKillCount : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string killerName;
  std::string killedName;
  // Signed, unlike most numbers in these messages, so keep the sign in mind when comparing it with
  // unsigned values.
  std::int32_t killCount = 0;
  void Layout(Codec& io) override { io(killerName, killedName, killCount); }
};

// Has the same two names in the same order as ReceiveChatSystemFreeBattleKillCount but no count,
// so reading one as the other would run past the end or leave the count unread.
struct ReceiveChatSystemPKKill : ChatReceivePacket {
  using ChatReceivePacket::ChatReceivePacket;
  std::string killerName;
  std::string killedName;
  void Layout(Codec& io) override { io(killerName, killedName); }
};
