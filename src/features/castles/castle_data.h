#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Reward that a guild gets for its part in a siege.
struct CastleOccupationReward {
  std::int32_t gold = 0, exp = 0, guildPoint = 0;
};

// Data of a castle for its windows.
struct CastleData {
  // A guild that holds the castle, has applied for its siege, or bids for it.
  struct GuildInfo {
    std::string guildName{}; // empty if there is no such guild
    std::int32_t guildMark = 0, guildLevel = 0, guildRank = 0;
    std::uint64_t tenderMoney = 0; // the guild's whole bid, in guild gold
  };

  std::int32_t regionCode = 0; // id of the castle in the server's messages
  std::string castleName, castleDesc;
  CastleOccupationReward success, fail;
  std::int64_t baseTenderMoney = 0, minTenderMoney = 0, maxTenderMoney = 0, auctionFeesValue = 0;
  GuildInfo occupyGuild{};
  std::vector<GuildInfo> lst_guild{};
};

// Returns the castles that guilds can fight for, in the table's order.
std::vector<CastleData> AllCastles();
