/*
 * Assigns the columns of the drop, orb, collection book and journal tables to their fields. Most
 * rows begin with their keys, and the listed fields follow in the order of the file.
 */
#include "tables/rows/collection_tables.h"

void TableDataDropItemGroup::Columns(Cells& cells) {
  Keys(cells);
  cells(1, produtType, productID);
  // Columns 3 and 4 aren't read.
  cells(5, display_id);
}

void TableDataDropLink::Columns(Cells& cells) {
  Keys(cells);
  // `id` repeats the key from column 0, and the place follows in column 1.
  cells(0, id, base_map_object_id);
}

void TableDataOrbInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name_eng, name_kor, type, mount);
}

void TableDataCollectBookItem::Columns(Cells& cells) {
  Keys(cells);
  cells(1, category, categoryDepth, categoryName, startItemIdx, gradeMin, gradeMax);
}

void TableDataJournalItem::Columns(Cells& cells) {
  Keys(cells);
  cells(1, mainCategory, mainDesc, subCategory, subDesc, groupCategory, groupDesc, groupRewardType,
        groupRewardId, groupRewardCount, groupRewardDesc, showJobId, uiMainCategoryEvent);
}

void TableDataJournalItemList::Columns(Cells& cells) {
  cells(0, two_key);
  // The second key comes first in this file, so the other keys start at column 1.
  Keys(cells, 1);
  cells(2, itemType, itemId, itemLevel, itemEnchant, itemCount, rewardType, rewardId, rewardCount, mailPath);
}

void TableDataJournalStat::Columns(Cells& cells) {
  // The 25 fields take columns 1 to 25 without a gap, so their order here must match the file
  // exactly.
  Keys(cells);
  cells(1, world_title, world_map_img, world_map_string, journal_group_name, monster_img, journal_lv,
        journal_next_lv, item_id, journal_levelup_cost, journal_monster_name, reward_type, reward_index,
        reward_count, reward_img, request_reward_type, request_reward_index, request_reward_count,
        request_reward_img, basemap_id, world_portal_id, Rank_Type, item_type, BaseMapObject_id,
        Move_Ticket_Cnt, MonsterId);
}

void TableDataZoneReward::Columns(Cells& cells) {
  Keys(cells);
  cells(1, Journal_Group, Reward_Lv, Reward_Type, Reward_Item_ID, Reward_Item_Count, Reward_Icon_ID,
        Localize_ID);
}
