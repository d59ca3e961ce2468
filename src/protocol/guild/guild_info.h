/*
 * Describes the packets about guilds, built from the shared guild records and a few of their own.
 * The player's own guild comes in full, another guild with less detail, and search results and
 * bookmarks as short rows. Guilds are named by 64-bit keys, heroes on the map by 32-bit object
 * ids. Names are bound to different limits and encodings from message to message, so a Layout
 * can't be copied from one to another without checking its text fields.
 */
#pragma once
#include "protocol/guild/guild_records.h"
#include "protocol/wire/packet.h"

// Reading, searching, founding and editing guilds, and which guild the players on the map belong to.
void AddGuildInfoMessages(MessageTable& table);

struct Request_Guild_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Detail_Info m_GuildInfo;
  CSPACKET_Guild_Member_Info m_MyInfo;
  // Bare 64-bit keys and not member records, unlike the list that follows.
  std::vector<std::uint64_t> m_listSubLeaders;
  std::vector<CSPACKET_Guild_Member_Info> m_listMembers;
  std::vector<CSPACKET_Guild_War_Unit> m_listGuildWarUnit;
  std::vector<CSPACKET_Guild_War_Setting> m_listGuildWarSetting;
  void Layout(Codec& io) override {
    io(m_GuildInfo, m_MyInfo, m_listSubLeaders, m_listMembers, m_listGuildWarUnit, m_listGuildWarSetting);
  }
};

struct CSPACKET_Guild_Search_Info {
  std::string guildName; // at most ten characters
  std::string joinTypeA; // "M" to find guilds that approve members, else empty
  // The letter of the field isn't the letter it carries: joinTypeB holds "A" and joinTypeC holds
  // "B". Each kind has its own field, so they can be combined; approving and open guilds together
  // are "M", "A" and an empty joinTypeC.
  std::string joinTypeB; // "A" to find guilds that admit everyone
  std::string joinTypeC; // "B" to find guilds that admit nobody
  std::uint32_t expRank = 0;
  std::uint32_t warRank = 0;
  std::uint32_t level = 0;
  std::uint32_t memMin = 0;
  std::uint32_t memMax = 0;
  // Serves to page through the results: after 20 guilds have been received, 20 asks for those that
  // follow.
  std::uint32_t from = 0; // the number of results to skip
  void Layout(Codec& io) {
    io(guildName, joinTypeA, joinTypeB, joinTypeC, expRank, warRank, level, memMin, memMax, from);
    // Must stay last. It works from the finished guildName and its limit of ten, and what it skips
    // lies at the end of the record, not behind the name.
    io.SkipTextPadding(guildName, 10);
  }
};

struct Request_Guild_Search : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_Search_Info m_GuildSeachInfo;
  void Layout(Codec& io) override { io(m_GuildSeachInfo); }
};

struct Receive_Guild_Search : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_Guild_Info> m_listGuildInfo;
  // All guilds hostile to the player's guild, also those that weren't found.
  std::vector<std::uint64_t> hostileGuilds;
  // The two lists are independent: a search that finds nothing can still bring hostile guilds, so
  // don't stop at an empty first list.
  void Layout(Codec& io) override { io(m_listGuildInfo, hostileGuilds); }
};

struct CSPACKET_Guild_Regist {
  // The limit is tighter than the ten characters of a search.
  std::string name; // at most eight characters
  std::uint32_t markId = 0;
  std::string joinType;
  std::string introduction;
  std::string notice;
  void Layout(Codec& io) {
    io(name, markId, joinType, introduction, notice);
    // As in the search, the padding of the name comes after the last field, so new fields belong
    // before this call.
    io.SkipTextPadding(name, 8);
  }
};

struct Request_Guild_Regist : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_Regist m_GuildRegist;
  void Layout(Codec& io) override { io(m_GuildRegist); }
};

struct Receive_Guild_Regist : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The reply holds the new guild, the founder's own member record and the guild's wealth, which
  // together replace the state of a player without a guild.
  CSPACKET_Guild_Detail_Info m_GuildDetailInfo;
  CSPACKET_Guild_Member_Info m_GuildMyInfo;
  CSPACKET_Guild_Wealth_Info m_WealthInfo;
  void Layout(Codec& io) override { io(m_GuildDetailInfo, m_GuildMyInfo, m_WealthInfo); }
};

// All four fields are sent each time. Fill those that should stay as they are with their present
// values, or the mark goes out as 0 and the texts as empty.
struct CSPACKET_Guild_Modify {
  std::uint32_t markId = 0;
  std::string joinType;
  std::string introduction;
  std::string notice;
  void Layout(Codec& io) { io(markId, joinType, introduction, notice); }
};

struct Request_Guild_Info_Modify : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_Modify m_ModifyInfo;
  void Layout(Codec& io) override { io(m_ModifyInfo); }
};

struct Receive_Guild_Info_Modify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The same record as in the request comes back, so the guild's data can be set from the reply
  // instead of from what was typed.
  CSPACKET_Guild_Modify m_ModifyInfo;
  void Layout(Codec& io) override { io(m_ModifyInfo); }
};

struct Request_Guild_Name_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string wstrNewGuildName;
  // Uses the fixed size 50, unlike the name in CSPACKET_Guild_Regist, which is handed straight to
  // the codec.
  void Layout(Codec& io) override { io.FixedText(wstrNewGuildName, 50); }
};

struct Receive_Guild_Name_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Names the guild that was renamed, so the new name can be applied by key.
  std::uint64_t nGuildID = 0;
  std::string wstrNewGuildName;
  void Layout(Codec& io) override {
    io(nGuildID);
    io.FixedText(wstrNewGuildName, 50);
  }
};

// Requests the data of another guild.
struct Request_Guild_Opponent_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nGuildIdx = 0;
  void Layout(Codec& io) override { io(m_nGuildIdx); }
};

// Less than Receive_Guild_Info gives: the guild and its members, but no own member record,
// deputies or wars.
struct Receive_Guild_Opponent_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Detail_Info m_GuildDetailInfo;
  std::vector<CSPACKET_Guild_Member_Info> m_listMembers;
  void Layout(Codec& io) override { io(m_GuildDetailInfo, m_listMembers); }
};

struct Request_Guild_Bookmark_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_Bookmark_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Rows of the same type as the search results, so both lists can be shown alike.
  std::vector<CSPACKET_Guild_Info> m_listBookmark;
  void Layout(Codec& io) override { io(m_listBookmark); }
};

struct Request_Guild_Bookmark_Regist : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nGuildIdx = 0;
  void Layout(Codec& io) override { io(m_nGuildIdx); }
};

struct Receive_Guild_Bookmark_Regist : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // A whole row comes back for the key that was sent, so it can be added to the list without
  // requesting the list again.
  CSPACKET_Guild_Info m_GuildInfo;
  void Layout(Codec& io) override { io(m_GuildInfo); }
};

struct Request_Guild_Bookmark_Delete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nGuildIdx = 0;
  void Layout(Codec& io) override { io(m_nGuildIdx); }
};

struct Receive_Guild_Bookmark_Delete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Here the key is enough to find the row and remove it.
  std::uint64_t m_nGuildIdx = 0;
  void Layout(Codec& io) override { io(m_nGuildIdx); }
};

// The player's own guild.
struct CSPACKET_HERO_GUILD_INFO {
  std::uint64_t uGuildKey = 0;
  std::string wstrGuildName;
  std::uint32_t nGuildMark = 0;
  std::uint8_t nGradeInGuild = 0;
  // The key comes first here and last in the record for other players, so the two records can't
  // stand in for each other.
  void Layout(Codec& io) {
    io(uGuildKey);
    io.FixedText(wstrGuildName, 50);
    io(nGuildMark, nGradeInGuild);
  }
};

struct Receive_HeroGuildInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HERO_GUILD_INFO sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

// The guild of another player on the map.
struct CSPACKET_HERO_GUILD_INFO_FOR_OTHER {
  // Names the hero on the map. The packet around this record doesn't fill its inherited objectID,
  // so look the hero up by this field.
  std::uint32_t nObjectID = 0;
  std::string wstrGuildName;
  std::uint32_t nGuildMark = 0;
  std::uint64_t guildID = 0;
  void Layout(Codec& io) {
    io(nObjectID);
    io.FixedText(wstrGuildName, 50);
    io(nGuildMark, guildID);
  }
};

struct Receive_HeroGuildInfo_For_Other : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HERO_GUILD_INFO_FOR_OTHER sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

// The hero objectID has left its guild.
struct Receive_HeroGuild_Leave : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // This message has no nested record, so here the hero is in the inherited objectID, and the
  // guild that was left isn't named.
  void Layout(Codec& io) override { io(objectID); }
};
