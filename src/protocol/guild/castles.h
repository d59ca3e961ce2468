/*
 * Describes the castle packets and the records nested in them. A castle is named by a 32-bit
 * region number, whether the field is called regionCode, castleID or castleId. The auction and the
 * application for the siege follow the same path: basic information about the player's own guild,
 * then the details of one castle, then an action whose reply brings new figures. Some requests set
 * their message number in their own constructor and others take it from the caller. Text and lists
 * are encoded in more than one way, so each Layout has to keep the calls it uses.
 */
#pragma once
#include "protocol/wire/packet.h"
#include "protocol/wire/protocol_ids.h"

// Castles, each named by its region: hunting ground, auction, applying for the siege, the siege itself.
void AddCastleMessages(MessageTable& table);

struct CSPACKET_CASTLE_RANKER {
  std::uint8_t rank = 0;
  std::string nickName;
  std::uint32_t score = 0;
  // Takes three calls because the name needs FixedText. The rank has to be handled before it and
  // the score after it, or both ends would disagree about every later byte.
  void Layout(Codec& io) {
    io(rank);
    io.FixedText(nickName, 60);
    io(score);
  }
};

// One guild's row in the auction of a castle. The same record is used by the castle's details and
// by the reply to a bid, so a change here alters both messages.
struct CSPACKET_CASTLE_AUCTION_INFO {
  std::uint32_t rank = 0;
  std::uint64_t guildIdx = 0;
  std::string guildName;
  std::uint64_t totalBidGold = 0;
  std::uint32_t guildMark = 0;
  std::uint64_t guildTotalExp = 0;
  void Layout(Codec& io) {
    io(rank, guildIdx);
    // Guild names in this file's records have the fixed size 50, nicknames 60. A different size
    // would shift the fields that follow.
    io.FixedText(guildName, 50);
    io(totalBidGold, guildMark, guildTotalExp);
  }
};

// One guild's standing in the siege, used for the whole table and for single changes.
struct CSPACKET_CASTLE_OCCUPY_WAR_GUILD_POINT {
  std::uint64_t guildIdx = 0;
  std::string guildName;
  std::uint64_t guildTotalPoint = 0;
  void Layout(Codec& io) {
    io(guildIdx);
    io.FixedText(guildName, 50);
    io(guildTotalPoint);
  }
};

// Like the auction row but without rank and gold, since guilds apply here instead of bidding.
struct CSPACKET_CASTLE_WAR_APPLICATION_INFO {
  std::uint64_t guildId = 0;
  std::string guildName;
  std::uint32_t guildMarkId = 0;
  std::uint64_t guildTotalExp = 0;
  void Layout(Codec& io) {
    io(guildId);
    io.FixedText(guildName, 50);
    io(guildMarkId, guildTotalExp);
  }
};

struct CSPACKET_CASTLE_USERCOUNT_INFO {
  std::uint32_t regionCode = 0;
  std::uint16_t userCount = 0;
  std::uint16_t userCountMax = 0;
  void Layout(Codec& io) { io(regionCode, userCount, userCountMax); }
};

struct Request_CastleInfo : RequestPacket {
  // The message number is fixed here, so callers construct it without arguments. It must stay the
  // number that AddCastleMessages registers for this type.
  Request_CastleInfo() : RequestPacket(WorldMap_CM_Protocol::CM_CASTLE_INFO) {}
  std::uint32_t regionCode = 0;
  void Layout(Codec& io) override { io(regionCode); }
};

struct Receive_CastleInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t regionCode = 0;
  std::uint32_t guildMark = 0; // mark of the guild that holds the castle
  std::string guildName;
  std::string guildMasterNick;
  // The array has three elements whatever the castle's ranking holds, so its size doesn't tell how
  // many players are ranked. An element that isn't filled keeps rank 0 and an empty name.
  std::array<CSPACKET_CASTLE_RANKER, 3> lst_ranker;
  std::uint32_t score = 0; // the player's own score; the next three fields are also his
  std::uint32_t rank = 0;
  std::uint32_t dailyScore = 0;
  std::uint8_t dailyReward = 0; // whether today's reward has been taken
  void Layout(Codec& io) override {
    io(regionCode, guildMark);
    io.FixedText(guildName, 50);
    io.FixedText(guildMasterNick, 60);
    // The array is handed over together with the player's own figures; the three rankers come
    // first.
    io(lst_ranker, score, rank, dailyScore, dailyReward);
  }
};

struct Request_CastleReward : RequestPacket {
  Request_CastleReward() : RequestPacket(WorldMap_CM_Protocol::CM_CASTLE_REWARD) {}
  std::uint32_t regionCode = 0;
  // Sent together with the region, so the reward is claimed for one castle at a time.
  std::uint8_t rewardType = 0;
  void Layout(Codec& io) override { io(regionCode, rewardType); }
};

struct Receive_CastleReward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The reply names no castle. Whoever handles it has to know which region the request was for.
  std::uint8_t dailyReward = 0;
  void Layout(Codec& io) override { io(dailyReward); }
};

struct Request_CastleAuctionBasicInfo : RequestPacket {
  Request_CastleAuctionBasicInfo() : RequestPacket(WorldMap_CM_Protocol::CM_CASTLE_AUCTION_BASIC_INFO) {}
};

// The server sends it without a request. Times are seconds from now.
struct Receive_CastleAuctionBasicInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Since this message can come unasked, a handler should update the guild's state from it and not
  // wait for a pending request.
  std::uint32_t guildCastleID = 0; // the castle that the player's guild bids for, 0 for none
  std::uint32_t guildRank = 0;
  std::uint64_t guildBidGold = 0;
  std::uint64_t guildGold = 0;
  // Turn the seconds into a point in time on arrival. A value of 3600 that is read ten minutes
  // later would otherwise still show an hour instead of 50 minutes.
  std::uint64_t auctionFinishTime = 0;
  std::uint64_t occupyWarEnterRemainTime = 0;
  // Also counted from now, not from the opening: with 7200 above and 9000 here, entry is open for
  // 1800 seconds.
  std::uint64_t occupyWarEnterEndTime = 0;
  void Layout(Codec& io) override {
    io(guildCastleID, guildRank, guildBidGold, guildGold, auctionFinishTime, occupyWarEnterRemainTime,
       occupyWarEnterEndTime);
  }
};

struct Request_CastleAuctionInfo : RequestPacket {
  Request_CastleAuctionInfo() : RequestPacket(WorldMap_CM_Protocol::CM_CASTLE_AUCTION_INFO) {}
  std::uint32_t regionCode = 0;
  void Layout(Codec& io) override { io(regionCode); }
};

struct Receive_CastleAuctionInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The castle that was asked about. myGuildCastle is the one the player's guild is bidding for,
  // and the two can differ.
  std::uint32_t castleID = 0;
  std::uint32_t myGuildCastle = 0;
  std::uint32_t myGuildRank = 0;
  std::uint64_t myGuildBidGold = 0;
  std::uint32_t occupyGuildMark = 0;
  std::string occupyGuildName;
  std::vector<CSPACKET_CASTLE_AUCTION_INFO> lst_auctionInfo;
  void Layout(Codec& io) override {
    // Here the occupying guild's name goes straight to the codec, while the names inside the rows
    // use FixedText. The two forms aren't interchangeable.
    io(castleID, myGuildCastle, myGuildRank, myGuildBidGold, occupyGuildMark, occupyGuildName,
       lst_auctionInfo);
  }
};

struct Request_CastleAuctionBid : RequestPacket {
  Request_CastleAuctionBid() : RequestPacket(WorldMap_CM_Protocol::CM_CASTLE_AUCTION_BID) {}
  std::uint32_t castleID = 0;
  // Gold is 64 bits wide in all castle messages, so don't pass it through a 32-bit variable on the
  // way.
  std::uint64_t addGold = 0;
  void Layout(Codec& io) override { io(castleID, addGold); }
};

struct Receive_CastleAuctionBid : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t castleID = 0;
  std::uint32_t finalRank = 0;
  std::uint64_t finalBidGuildGold = 0;
  std::uint64_t finalGuildgold = 0;
  // The reply brings the rows along with the guild's own result, so the auction view can be
  // rebuilt from it without another Request_CastleAuctionInfo.
  std::vector<CSPACKET_CASTLE_AUCTION_INFO> lst_auctionInfo;
  void Layout(Codec& io) override {
    io(castleID, finalRank, finalBidGuildGold, finalGuildgold, lst_auctionInfo);
  }
};

struct Request_CastleAuctionGiveup : RequestPacket {
  Request_CastleAuctionGiveup() : RequestPacket(WorldMap_CM_Protocol::CM_CASTLE_AUCTION_GIVEUP) {}
  std::uint32_t castleID = 0;
  void Layout(Codec& io) override { io(castleID); }
};

struct Receive_CastleAuctionGiveup : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t castleID = 0;
  // Only the guild's gold comes back. The reply has no rows, so a displayed auction list needs a
  // new request.
  std::uint64_t finalGuildGold = 0;
  void Layout(Codec& io) override { io(castleID, finalGuildGold); }
};

// From here on the requests inherit the constructors of RequestPacket, so the caller has to give
// the message number.
struct Request_CastleWarApplicationBasicInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Times are seconds from now.
struct Receive_CastleWarApplicationBasicInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t myGuildCastleId = 0; // the castle that the player's guild has applied for, 0 for none
  std::uint64_t myGuildGold = 0;
  std::uint64_t applicationFinishRemainTime = 0;
  std::uint64_t occupyWarEnterRemainTime = 0;
  // Like the other times it is measured from the message's arrival, so the length of the entry
  // period is this value minus occupyWarEnterRemainTime.
  std::uint64_t occupyWarEnterFinishRemainTime = 0;
  void Layout(Codec& io) override {
    io(myGuildCastleId, myGuildGold, applicationFinishRemainTime, occupyWarEnterRemainTime,
       occupyWarEnterFinishRemainTime);
  }
};

struct Request_CastleWarApplicationInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t castleId = 0;
  void Layout(Codec& io) override { io(castleId); }
};

struct Receive_CastleWarApplicationInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t castleID = 0;
  std::uint32_t occupyGuildMark = 0;
  std::string occupyGuildName;
  // Application lists are sent through List with this separate 16-bit count, whereas the auction's
  // rows are passed straight to the codec.
  std::uint16_t count = 0;
  std::vector<CSPACKET_CASTLE_WAR_APPLICATION_INFO> listInfo;
  void Layout(Codec& io) override {
    // The name of the occupying guild isn't of fixed size here either, as in
    // Receive_CastleAuctionInfo.
    io(castleID, occupyGuildMark, occupyGuildName);
    io.List(count, listInfo);
  }
};

struct Request_CastleWarApplication : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t castleId = 0;
  void Layout(Codec& io) override { io(castleId); }
};

struct Receive_CastleWarApplication : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Takes the place of myGuildCastleId from the basic information once the application has gone
  // through.
  std::uint32_t guildCastleId = 0;
  std::uint64_t guildGold = 0;
  std::uint16_t count = 0;
  std::vector<CSPACKET_CASTLE_WAR_APPLICATION_INFO> listInfo;
  void Layout(Codec& io) override {
    // The guild's own castle and gold come first, then the counted list of applicants.
    io(guildCastleId, guildGold);
    io.List(count, listInfo);
  }
};

struct Request_CastleWarApplicationCancel : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t castleId = 0;
  void Layout(Codec& io) override { io(castleId); }
};

// Confirms the castle alone. Gold and applicants aren't included, unlike in the reply to an
// application.
struct Receive_CastleWarApplicationCancel : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t castleId = 0;
  void Layout(Codec& io) override { io(castleId); }
};

struct Receive_CastleOccupyWarInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t startTime = 0;
  std::uint64_t endTime = 0;
  // The complete table at one moment. Later changes arrive one guild at a time in
  // Receive_CastleOccupyWarPointChange.
  std::vector<CSPACKET_CASTLE_OCCUPY_WAR_GUILD_POINT> lst_pointInfo;
  void Layout(Codec& io) override { io(startTime, endTime, lst_pointInfo); }
};

struct Receive_CastleOccupyWarPointChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Find the row by guildIdx and replace its points, because the record holds the total: a guild
  // at 300 that gets a message with 350 has 350, not 650.
  CSPACKET_CASTLE_OCCUPY_WAR_GUILD_POINT pointInfo;
  void Layout(Codec& io) override { io(pointInfo); }
};

struct Receive_CastleOccupyWarWinnerNotify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // This is 32 bits wide, while the guildIdx of the siege's rows has 64.
  std::uint32_t winnerIdx = 0;
  void Layout(Codec& io) override { io(winnerIdx); }
};

struct Receive_CastleOccupyWarWinnerInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Together with the name this is enough to update the castle's holder, but the message has no
  // guild key or mark.
  std::uint32_t castleID = 0;
  std::string guildName; // guild that now holds the castle
  void Layout(Codec& io) override {
    io(castleID);
    io.FixedText(guildName, 50);
  }
};

// Names no region, so the reply is a list in which each row gives its own region.
struct RequestCastleUserCountInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct ReceiveCastleUserCountInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_CASTLE_USERCOUNT_INFO> listCastleUserCountInfos;
  void Layout(Codec& io) override { io(listCastleUserCountInfos); }
};
