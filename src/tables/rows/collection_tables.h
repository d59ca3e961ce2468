#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/table_data.h"

// One thing that a group drops. All rows with the same id form the group.
struct TableDataDropItemGroup : ITableData {
  std::int32_t produtType = 0;
  std::int32_t productID = 0;
  std::string display_id;
  std::vector<std::int32_t> produtIDs; // the file has no column for it
  void Columns(Cells& cells) override;
};

// A place that drops an item; an item has as many rows as places.
struct TableDataDropLink : ITableData {
  std::int32_t id = 0;
  std::int32_t base_map_object_id = 0;
  void Columns(Cells& cells) override;
};

// An orb that a killed enemy leaves in a stage; mount is its power.
struct TableDataOrbInfo : ITableData {
  std::string name_eng;
  std::string name_kor;
  std::int32_t type = 0;
  std::int32_t mount = 0;
  std::int32_t id = 0; // the file has no column for it; orbs are found by reference_id
  void Columns(Cells& cells) override;
};

// A category of the collection book.
struct TableDataCollectBookItem : ITableData {
  std::int32_t category = 0;
  std::int32_t categoryDepth = 0;
  std::string categoryName;
  std::int32_t startItemIdx = 0;
  std::int32_t gradeMin = 0;
  std::int32_t gradeMax = 0;
  void Columns(Cells& cells) override;
};

// A group of the item journal, and the reward for filling it.
struct TableDataJournalItem : ITableData {
  std::int32_t mainCategory = 0;
  std::string mainDesc;
  std::int32_t subCategory = 0;
  std::string subDesc;
  std::int32_t groupCategory = 0;
  std::string groupDesc;
  std::int32_t groupRewardType = 0;
  std::int32_t groupRewardId = 0;
  std::int32_t groupRewardCount = 0;
  std::string groupRewardDesc;
  std::int32_t showJobId = 0;
  std::int32_t uiMainCategoryEvent = 0;
  void Columns(Cells& cells) override;
};

// An item that a group of the journal asks for; the second key is the entry's own number.
struct TableDataJournalItemList : ITableDataTwokey {
  std::int32_t itemType = 0;
  std::int32_t itemId = 0;
  std::int32_t itemLevel = 0;
  std::int32_t itemEnchant = 0;
  std::int32_t itemCount = 0;
  std::int32_t rewardType = 0; // 1 for a stat, 0 for none
  std::int32_t rewardId = 0;
  std::int32_t rewardCount = 0;
  std::int32_t mailPath = 0; // above 0 when the reward comes by mail
  void Columns(Cells& cells) override;
};

// A level of the journal about the monsters of one field.
struct TableDataJournalStat : ITableData {
  std::int32_t world_title = 0;
  std::string world_map_img;
  std::string world_map_string;
  std::string journal_group_name;
  std::string monster_img;
  std::int32_t journal_lv = 0;
  std::int32_t journal_next_lv = 0;
  std::int32_t item_id = 0;
  std::int32_t journal_levelup_cost = 0;
  std::string journal_monster_name;
  std::int32_t reward_type = 0;
  std::int32_t reward_index = 0;
  std::int32_t reward_count = 0;
  std::string reward_img;
  std::int32_t request_reward_type = 0;
  std::int32_t request_reward_index = 0;
  std::int32_t request_reward_count = 0;
  std::string request_reward_img;
  std::int32_t basemap_id = 0;
  std::int32_t world_portal_id = 0;
  std::int32_t Rank_Type = 0;
  std::int32_t item_type = 0;
  std::int32_t BaseMapObject_id = 0;
  std::int32_t Move_Ticket_Cnt = 0;
  std::int32_t MonsterId = 0;
  void Columns(Cells& cells) override;
};

// The reward for a level of a journal group.
struct TableDataZoneReward : ITableData {
  std::string Journal_Group;
  std::int32_t Reward_Lv = 0;
  std::int32_t Reward_Type = 0;
  std::int32_t Reward_Item_ID = 0;
  std::int32_t Reward_Item_Count = 0;
  std::string Reward_Icon_ID;
  std::string Localize_ID;
  void Columns(Cells& cells) override;
};
