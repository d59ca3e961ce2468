/*
 * Defines the packets that ask for a guild ranking and those that bring it. An answer has one row
 * for the own guild, then a count and the listed rows. The two row types begin with the same six
 * fields and differ in what follows, so the war ranking needs its own answer type.
 */
#pragma once
#include "protocol/wire/packet.h"

// The rankings of the guilds by experience and by guild war.
void AddGuildRankingMessages(MessageTable& table);

struct CSPACKET_RANK_GUILD_INFO {
  std::uint16_t nRank = 0;
  std::uint64_t nGuildId = 0;
  std::uint64_t nGuildExp = 0;
  std::uint32_t nGuildMark = 0;
  std::string wstrGuildName;
  std::string wstrNickName; // the guild's master
  std::uint16_t nMemberQty = 0;
  std::uint16_t nMemberMaxQty = 0;
  std::uint64_t nScore = 0;
  void Layout(Codec& io) {
    io(nRank, nGuildId, nGuildExp, nGuildMark);
    // The names sit between nGuildMark and nMemberQty, so the fields around them need separate io
    // calls to keep that order. Unlike a string passed straight to io, each name has a size given
    // here.
    io.FixedText(wstrGuildName, 50);
    io.FixedText(wstrNickName, 60);
    io(nMemberQty, nMemberMaxQty, nScore);
  }
};

struct Request_Rank_Guild_Exp_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Rank_Guild_Exp_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_RANK_GUILD_INFO sMyInfo;
  // Goes with listRank through io.List; being 16 bits wide, it can't count more than 65535 rows.
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_RANK_GUILD_INFO> listRank;
  void Layout(Codec& io) override {
    io(sMyInfo);
    io.List(nCount, listRank);
  }
};

// Messages for the ranking by honour. They have no message id yet, so they can't be sent.
struct Request_Rank_Guild_Honor_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Takes its fields and Layout from the experience ranking, so a change there changes this one too.
struct Receive_Rank_Guild_Honor_List : Receive_Rank_Guild_Exp_List {
  using Receive_Rank_Guild_Exp_List::Receive_Rank_Guild_Exp_List;
};

struct CSPACKET_RANK_GUILD_WAR_INFO {
  std::uint16_t nRank = 0;
  std::uint64_t nGuildId = 0;
  std::uint64_t nGuildExp = 0;
  std::uint32_t nGuildMark = 0;
  std::string wstrGuildName;
  std::string wstrNickName; // the guild's master
  std::uint16_t nWarCnt = 0;
  std::uint16_t nWarWinCnt = 0;
  std::uint16_t nWarLoseCnt = 0;
  // A float, where the experience row has a 64-bit integer as its score.
  float fScore = 0;
  void Layout(Codec& io) {
    io(nRank, nGuildId, nGuildExp, nGuildMark);
    io.FixedText(wstrGuildName, 50);
    io.FixedText(wstrNickName, 60);
    io(nWarCnt, nWarWinCnt, nWarLoseCnt, fScore);
  }
};

struct Request_Rank_Guild_War_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Rank_Guild_War_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_RANK_GUILD_WAR_INFO sMyInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_RANK_GUILD_WAR_INFO> listRank;
  void Layout(Codec& io) override {
    io(sMyInfo);
    io.List(nCount, listRank);
  }
};
