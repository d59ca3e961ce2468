#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/table_data.h"

// A castle: the rewards for hunting for it and holding it, and how it is auctioned.
struct TableDataBaseCastle : ITableData {
  std::string desc;
  std::int32_t needScore = 0;
  std::int32_t scoreRewardType = 0;
  std::int32_t scoreRewardID = 0;
  std::int32_t scoreRewardCount = 0;
  std::int32_t scoreRewardmailPath = 0;
  std::int32_t rankRewardGroupID = 0;
  std::vector<std::string> lstItemIcon;
  std::int32_t occupyGoldBasic = 0;
  std::int32_t occupyGoldRate = 0;
  std::int32_t RewardOccupyGoldMailPath = 0;
  std::int32_t occupyGuildBuffID = 0;
  std::int32_t occupyGuildBuffValue = 0;
  std::int32_t occupyGuildPoint = 0;
  std::int32_t rewardGuildPointMailPath = 0;
  std::int32_t auctionFeesValue = 0;
  std::int32_t minAuctionGuildGold = 0;
  std::int32_t maxAuctionGuildGold = 0;
  std::int32_t baseAuctionGuildGold = 0;
  std::int32_t onoffdisplay = 0;
  void Columns(Cells& cells) override;
};

// The siege of a castle.
struct TableDataBaseCastleBattle : ITableData {
  std::string name;
  std::string icon;
  std::string desc;
  std::int32_t successRewardGold = 0;
  std::int32_t successRewardExp = 0;
  std::int32_t successRewardGuildPoint = 0;
  std::int32_t failRewardGold = 0;
  std::int32_t failRewardExp = 0;
  std::int32_t failRewardGuildPoint = 0;
  std::int32_t resultRewardMailPath = 0;
  void Columns(Cells& cells) override;
};

// The reward for a place in the hunt for a castle; the second key is the row's own number.
struct TableDataBaseCastleRankReward : ITableDataTwokey {
  std::int32_t rankValueHigh = 0;
  std::int32_t rankValueLow = 0;
  std::int32_t rewardItemType = 0;
  std::int32_t rewardItemID = 0;
  std::int32_t rewardItemCount = 0;
  void Columns(Cells& cells) override;
};

// A guild's rewards for attending, for a range of its levels: four tiers of four rewards.
struct TableDataGuildDailyReward : ITableData {
  std::int32_t guild_level = 0;
  std::int32_t guild_maxlevel = 0;
  std::array<std::int32_t, 4> need_point{};
  std::array<std::array<std::int32_t, 4>, 4> reward_type{};
  std::array<std::array<std::int32_t, 4>, 4> reward_id{};
  std::array<std::array<std::int32_t, 4>, 4> reward_value{};
  std::int32_t reward_exp = 0;
  void Columns(Cells& cells) override;
};

// The bonus of a party. The table has one row. Its id is read from a column with a penalty, which must be 0.
struct TableDataPartyBonus : ITableData {
  std::array<float, 10> lst_Penalty{};
  std::array<float, 4> lst_PartyBonus{}; // for a party of 1 to 4 members
  std::string expSprite;
  std::string goldSprite;
  std::array<float, 4> lst_PenaltyPartyBonus{}; // deducted for 1 to 4 members of one hero class
  void Columns(Cells& cells) override;
};

// A flag that a guild can choose from a level on; ids run from 1 without gaps.
struct TableDataGuildFlag : ITableData {
  std::string sprite_name;
  std::int32_t limit_type = 0;
  std::int32_t limit_value = 0;
  std::int32_t use_level = 0;
  void Columns(Cells& cells) override;
};

// A level of guilds, up to total_exp.
struct TableDataGuildLevel : ITableData {
  std::int32_t exp = 0;
  std::int64_t total_exp = 0;
  void Columns(Cells& cells) override;
};

// A kind of mail: its title and body are keys of texts.
struct TableDataMailPath : ITableData {
  std::string Description;
  std::string Content_icon;
  std::int32_t Category_id = 0;
  std::string Mail_title;
  std::string Mail_sub;
  std::int32_t Revert_Position = 0;
  void Columns(Cells& cells) override;
};
