#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "engine/base/date.h"
#include "tables/rows/table_data.h"

// An offer that pops up at a level.
struct TableDataEventMissionLimitShop : ITableData {
  std::int32_t group_id = 0;
  std::int32_t order = 0;
  std::int32_t permission = 0;
  std::int32_t showlevel = 0;
  std::int32_t conditionType = 0;
  std::int32_t conditionIdx = 0;
  std::int32_t count = 0;
  std::int32_t ShopId = 0;
  std::int32_t durationtime = 0;
  std::int32_t showshopeventtime = 0;
  std::int32_t endshopeventtime = 0;
  std::string desc;
  void Columns(Cells& cells) override;
};

// A ranking event. Its times apply until the server sends others.
struct TableDataChinaRankEvent : ITableData {
  std::int32_t rankgame_type = 0;
  std::int32_t max_rank = 0;
  mutable DateTime start_time{};
  mutable DateTime end_time{};
  mutable DateTime reward_time{};
  mutable DateTime display_start_time{};
  mutable DateTime display_end_time{};
  std::string eventtab_name;
  std::string event_desc;
  std::int32_t world_id = 0;
  mutable DateTime icon_start_time{};
  mutable DateTime icon_end_time{};
  std::int32_t date = 0;
  std::int32_t add_strart_time = 0;
  std::int32_t add_end_time = 0;
  std::int32_t add_reward_time = 0;
  std::int32_t add_display_starttime = 0;
  std::int32_t add_display_endtime = 0;
  std::int32_t add_icon_starttime = 0;
  std::int32_t add_icon_endtime = 0;
  // Sets all times again, each as many hours after the base as its column says.
  void SetTime(DateTime base) const;
  void Columns(Cells& cells) override;
};

// The reward for watching an advertisement.
struct TableDataMarketingReward : ITableData {
  std::int32_t eventID = 0;
  std::int32_t index = 0;
  std::int32_t resetDay = 0; // 7: available again each Monday; otherwise each day
  std::int32_t itemType = 0;
  std::int32_t itemTableID = 0;
  std::int32_t itemCount = 0;
  std::int32_t resetTime = 0; // time of the daily reset, as hour * 100 + minute; -1: midnight
  std::int32_t questID = 0;
  std::int32_t resetSeconds = -1; // `resetTime` in seconds since midnight
  void Columns(Cells& cells) override;
};

// A mission of the coin event.
struct TableDataEventBitCoinScore : ITableData {
  std::string missionTitleDesc;
  std::string missionInfoDesc;
  void Columns(Cells& cells) override;
};

// A slot of a roulette; the rows of a group are its wheel, and the second key is the slot's own number.
struct TableDataEventRoulette : ITableDataTwokey {
  std::int32_t id = 0;
  std::int32_t groupId = 0;
  std::string eventDesc;
  std::int32_t eventType = 0;
  std::int32_t conditionId = 0; // currency that a draw costs; 0: none
  std::int32_t conditionCount = 0; // amount of this currency
  std::int32_t resultId = 0;
  std::int32_t resultValue = 0;
  std::int32_t conditionItemID = 0; // ticket that a draw costs; 0: none
  std::int32_t conditionItemCount = 0; // number of these tickets
  void Columns(Cells& cells) override;
};

// How the winner of the sixth kind of roulette is announced.
struct TableDataEventRouletteType6 : ITableData {
  std::int32_t itemidx = 0;
  std::string LocalText;
  void Columns(Cells& cells) override;
};

// The reward for a range of places of a ranking event.
struct TableDataChinaRankReward : ITableData {
  std::int32_t ranking_min = 0;
  std::int32_t ranking_max = 0;
  std::int32_t rewardtype_01 = 0;
  std::int32_t rewardId_01 = 0;
  std::int32_t rewardcount_01 = 0;
  std::int32_t rewardtype_02 = 0;
  std::int32_t rewardId_02 = 0;
  std::int32_t rewardcount_02 = 0;
  std::int32_t rewardtype_03 = 0;
  std::int32_t rewardId_03 = 0;
  std::int32_t rewardcount_03 = 0;
  std::int32_t rewardtype_04 = 0;
  std::int32_t rewardId_04 = 0;
  std::int32_t rewardcount_04 = 0;
  void Columns(Cells& cells) override;
};

// The reward for a range of places on the ranking panel of an event; the second key is the row's own number.
struct TableDataEventRankBoardReward : ITableDataTwokey {
  std::int32_t id = 0;
  std::int32_t groupId = 0;
  std::string eventTitleStr;
  std::string eventDescStr;
  std::string rankDescStr;
  std::int32_t minRank = 0;
  std::int32_t maxRank = 0;
  std::array<std::int32_t, 3> resultType{};
  std::array<std::int32_t, 3> resultId{};
  std::array<std::int32_t, 3> resultValue{};
  std::string bgFileName;
  void Columns(Cells& cells) override;
};

// The reward for a day of attendance.
struct TableDataAttendNormal : ITableData {
  std::int32_t index = 0;
  std::int32_t attendType = 0;
  std::int32_t day = 0;
  std::int32_t productType = 0;
  std::int32_t rewardId = 0;
  std::int32_t rewardCount = 0;
  std::int32_t nextAttend = 0;
  void Columns(Cells& cells) override;
};

// The reward for days of attendance in a row.
struct TableDataAttendContinue : ITableData {
  std::int32_t index = 0;
  std::int32_t day = 0;
  std::int32_t resultItemType = 0;
  std::int32_t resultItemID = 0;
  std::int32_t resultItemValue = 0;
  std::int32_t nextAttend = 0;
  std::string spriteName;
  std::string localize;
  void Columns(Cells& cells) override;
};
