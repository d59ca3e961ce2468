/*
 * Fills the rows of the result, reward and ranking tables from the cells of one table line. Each
 * Columns first lets Keys run, then binds runs of neighbouring columns to fields in argument
 * order. A new call with its own start number marks a gap in the columns or a different way of
 * reading them, so the start numbers have to follow the table's layout.
 */
#include "tables/rows/result_tables.h"

void TableDataStageResult::Columns(Cells& cells) {
  Keys(cells);
  cells(4, clear_grade_1, clear_grade_2, clear_grade_3);
  // Only every second column is wanted: rewardItem[0] comes from 14, rewardItem[1] from 16 and
  // rewardItem[9] from 32. The columns between them are passed over, which is why the array is not
  // bound in a single call.
  for (int i = 0; i < 10; ++i) cells(14 + 2 * i, rewardItem[i]);
  cells(34, next_stage);
}

void TableDataStageResultDayDungeon::Columns(Cells& cells) {
  Keys(cells);
  cells(1, DayChallengeType, Difficulty, StageID, Cost, LimitTime, ClearExp, ClearGold, RewardType, RewardID,
        NextStageID);
  // The first run ends with NextStageID at column 10; columns 11 to 16 are not bound.
  cells(17, reward_icon, reward_bg);
}

void TableDataStageResultSeal::Columns(Cells& cells) {
  Keys(cells);
  cells(1, theme_id, stage_type, stage_main_title, stage_story, stage_category, stage_mid_title, stage_title,
        stage_image, cost_id, cost, clear_grade_01, clear_grade_02, clear_grade_03, first_reward_type,
        first_reward_value, next_stage);
  // next_stage is column 16, and the retry icons follow only at 55, so they need a start of their
  // own.
  cells(55, retry_reward_icon_01, retry_reward_icon_02, retry_reward_icon_03);
}

void TableDataStageResultTrial::Columns(Cells& cells) {
  Keys(cells);
  cells(1, Floor, Cost);
  ClearType = ParsingIntToStageType(cells.Get<std::int32_t>(3));
  cells(4, TypeValue, NextStage, NeedLevel, UnlockCost, FirstRewardID, FirstRewardValue, RepeatRewardID,
        RepeatRewardValue);
  // These reward fields stand apart from the others, which end with RepeatRewardValue at column
  // 11.
  cells(32, FirstRewardType, RepeatRewardType, RepeatRewardExpType, RepeatRewardExpID, RepeatRewardExpValue);
}

TowerOfOrdearStageType TableDataStageResultTrial::ParsingIntToStageType(std::int32_t value) {
  return value == 2 ? TowerOfOrdearStageType::KillMonster : TowerOfOrdearStageType::TimeAttack;
}

void TableDataResultRank::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, resultType, rankTierType, resultCondition, resetDay, resultItemType, resultItemId,
        resultItemValue, resultGoldValue, resultGreenRubyValue, resultRedRubyValue, desc);
}

void TableDataResultRankBoardReward::Columns(Cells& cells) {
  Keys(cells);
  cells(1, rankingType, rewardBuffId, buffValue, rewardItemType, itemValue, rewardFileName, minRank, maxRank,
        itemLocalize, mailPathId);
}

void TableDataResultRankSeason::Columns(Cells& cells) {
  Keys(cells);
  cells(1, redruby_id, redruby_value, reward_file_name, season_min_rank, season_max_rank, season_etc_rank,
        item_localize, desc, mail_path_id);
}

void TableDataMMOResult::Columns(Cells& cells) {
  Keys(cells);
  cells(1, monster_lv);
  // Twenty items and twenty rates share columns 9 to 48 in pairs, so DropItems[i] and
  // DropItemsRate[i] belong together. Both arrays must keep the same length.
  cells.InTurn(9, DropItems, DropItemsRate);
}

void TableDataRankTier::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, name_kor);
  // Column 2 is skipped. This run ends with reset_rank_per at 10, right before the buff pairs in
  // 11 to 14.
  cells(3, rank_tier_icon, rank_tier_type, rank_point, h_rank_tier_id, h_rank_point, r_rank_tier_id,
        r_rank_point, reset_rank_per);
  cells.InTurn(11, rank_buff_id, rank_buff_value);
  cells(15, cost, rank_name, rank_desc);
}

void TableDataStageResultGroup::Columns(Cells& cells) {
  Keys(cells);
  cells(1, sprite_path, sprite_bg_small, sprite_bg_big);
}

void TableDataRewardUI::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, type, name_kor, name_eng, sprite_name, bg_sprite_name);
}

void TableDataRankPoint::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, provide_point, win_point, draw_point, lose_point, winning_streak);
}
