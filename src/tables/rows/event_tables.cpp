/*
 * Maps the columns of the event, roulette, ranking and attendance tables to the fields of their
 * rows. Some rows need more than a plain read: grouped rows take their first key from the group's
 * column and their second from their own number, and an advertisement reward derives its reset in
 * seconds. SetTime can later replace the times of a ranking event that is already loaded.
 */
#include "tables/rows/event_tables.h"

#include "engine/base/log.h"

void TableDataEventMissionLimitShop::Columns(Cells& cells) {
  Keys(cells);
  cells(1, group_id, order, permission, showlevel, conditionType, conditionIdx, count, ShopId, durationtime,
        showshopeventtime, endshopeventtime, desc);
}

void TableDataChinaRankEvent::Columns(Cells& cells) {
  Keys(cells);
  cells(1, rankgame_type, max_rank, start_time, end_time, reward_time, display_start_time, display_end_time,
        eventtab_name, event_desc, world_id, icon_start_time, icon_end_time, date, add_strart_time,
        add_end_time, add_reward_time, add_display_starttime, add_display_endtime, add_icon_starttime,
        add_icon_endtime);
}

// The times are mutable, so this works on a const row and overwrites what Columns read. Each is
// counted from the base, not from its old value, so repeated calls do not add up. With a base of
// midnight, 26 hours means 02:00 on the next day.
void TableDataChinaRankEvent::SetTime(DateTime base) const {
  const auto after = [base](std::int32_t hours) { return base + std::chrono::hours(hours); };
  start_time = after(add_strart_time);
  end_time = after(add_end_time);
  reward_time = after(add_reward_time);
  display_start_time = after(add_display_starttime);
  display_end_time = after(add_display_endtime);
  icon_start_time = after(add_icon_starttime);
  icon_end_time = after(add_icon_endtime);
}

void TableDataMarketingReward::Columns(Cells& cells) {
  Keys(cells);
  cells(1, eventID, index, resetDay, itemType, itemTableID, itemCount, resetTime, questID);
  // Without this exit, -1 would split into hour 0 and minute -1 and log a warning. resetSeconds
  // keeps its -1.
  if (resetTime == -1) return;
  const auto hour = resetTime / 100, minute = resetTime % 100;
  // For example, 1830 becomes 18 * 3600 + 30 * 60 = 66600. Values such as 2400 or 1260 are
  // refused, and resetSeconds then stays -1, just as when no time is set.
  if (hour >= 0 && hour < 24 && minute >= 0 && minute < 60)
    resetSeconds = hour * 3600 + minute * 60;
  else
    LogWarning("Marketing_Reward {}: {} is no time of day", reference_id, resetTime);
}

void TableDataEventBitCoinScore::Columns(Cells& cells) {
  Keys(cells);
  cells(8, missionTitleDesc, missionInfoDesc);
}

void TableDataEventRoulette::Columns(Cells& cells) {
  cells(0, id);
  // The key comes from column 1, the group, so the slots of a wheel share it; the slot's own
  // number from column 0 tells them apart.
  Keys(cells, 1);
  cells(1, groupId, eventDesc, eventType, conditionId, conditionCount, resultId, resultValue, conditionItemID,
        conditionItemCount);
  two_key = id;
}

void TableDataEventRouletteType6::Columns(Cells& cells) {
  Keys(cells);
  cells(3, itemidx);
  cells(9, LocalText);
}

void TableDataChinaRankReward::Columns(Cells& cells) {
  Keys(cells);
  cells(1, ranking_min, ranking_max);
  cells(3, rewardtype_01, rewardId_01, rewardcount_01, rewardtype_02, rewardId_02, rewardcount_02);
  cells(9, rewardtype_03, rewardId_03, rewardcount_03, rewardtype_04, rewardId_04, rewardcount_04);
}

void TableDataEventRankBoardReward::Columns(Cells& cells) {
  cells(0, id);
  Keys(cells, 1);
  cells(1, groupId, eventTitleStr, eventDescStr, rankDescStr, minRank, maxRank);
  // Each reward takes three neighbouring columns: type, id and value. The second starts at column
  // 10, and the three end at 15, just before the file name.
  cells.InTurn(7, resultType, resultId, resultValue);
  cells(16, bgFileName);
  two_key = id;
}

void TableDataAttendNormal::Columns(Cells& cells) {
  Keys(cells);
  // The index is column 0 itself, so the fields start there and not at 1.
  cells(0, index, attendType, day, productType, rewardId, rewardCount, nextAttend);
}

void TableDataAttendContinue::Columns(Cells& cells) {
  Keys(cells);
  cells(0, index, day, resultItemType, resultItemID, resultItemValue, nextAttend, spriteName, localize);
}
