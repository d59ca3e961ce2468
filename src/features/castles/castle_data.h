#pragma once
#include <cstdint>
#include <string>
#include <vector>

// What a guild gets for its part in a siege.
struct CastleOccupationReward {
  std::int32_t gold = 0, exp = 0, guildPoint = 0;
};

// A castle as its windows show it.
struct CastleData {
  // Who holds it, has applied for it or bids for it.
  struct GuildInfo {
    std::string guildName{}; // empty: none
    std::int32_t guildMark = 0, guildLevel = 0, guildRank = 0;
    std::uint64_t tenderMoney = 0; // guild gold, in all
  };

  std::int32_t regionCode = 0; // by which the server names it
  std::string castleName, castleDesc;
  CastleOccupationReward success, fail;
  std::int64_t baseTenderMoney = 0, minTenderMoney = 0, maxTenderMoney = 0, auctionFeesValue = 0;
  GuildInfo occupyGuild{};
  std::vector<GuildInfo> lst_guild{};
};

// Those that are fought for, in the table's order.
std::vector<CastleData> AllCastles();
