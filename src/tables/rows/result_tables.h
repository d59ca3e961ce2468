#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "tables/rows/table_data.h"

// The rewards of a story stage. The limits are play times in seconds, the best grade is 3.
struct TableDataStageResult : ITableData {
  std::int32_t clear_grade_1 = 0;
  std::int32_t clear_grade_2 = 0;
  std::int32_t clear_grade_3 = 0;
  std::array<std::int32_t, 10> rewardItem{};
  std::int32_t next_stage = 0;
  void Columns(Cells& cells) override;
};

// A stage of the daily trial.
struct TableDataStageResultDayDungeon : ITableData {
  std::int32_t DayChallengeType = 0;
  std::int32_t Difficulty = 0;
  std::int32_t StageID = 0;
  std::int32_t Cost = 0;
  std::int32_t LimitTime = 0;
  std::int32_t ClearExp = 0;
  std::int32_t ClearGold = 0;
  std::int32_t RewardType = 0;
  std::int32_t RewardID = 0;
  std::int32_t NextStageID = 0;
  std::string reward_icon;
  std::string reward_bg;
  void Columns(Cells& cells) override;
};

// A stage of the sealed memories, for one hero class.
struct TableDataStageResultSeal : ITableData {
  std::int32_t theme_id = 0;
  std::int32_t stage_type = 0;
  std::string stage_main_title;
  std::string stage_story;
  std::string stage_category;
  std::string stage_mid_title;
  std::string stage_title;
  std::string stage_image;
  std::int32_t cost_id = 0;
  std::int32_t cost = 0;
  std::int32_t clear_grade_01 = 0;
  std::int32_t clear_grade_02 = 0;
  std::int32_t clear_grade_03 = 0;
  std::int32_t first_reward_type = 0;
  std::int32_t first_reward_value = 0;
  std::int32_t next_stage = 0;
  std::string retry_reward_icon_01;
  std::string retry_reward_icon_02;
  std::string retry_reward_icon_03;
  void Columns(Cells& cells) override;
};

enum class TowerOfOrdearStageType : std::int32_t { KillMonster = 1, TimeAttack = 2 };

// A floor of the tower of trials.
struct TableDataStageResultTrial : ITableData {
  std::int32_t Floor = 0;
  std::int32_t Cost = 0;
  TowerOfOrdearStageType ClearType = TowerOfOrdearStageType::TimeAttack;
  std::int32_t TypeValue = 0;
  std::int32_t NextStage = 0;
  std::int32_t NeedLevel = 0;
  std::int32_t UnlockCost = 0;
  std::int32_t FirstRewardID = 0;
  std::int32_t FirstRewardValue = 0;
  std::int32_t RepeatRewardID = 0;
  std::int32_t RepeatRewardValue = 0;
  std::int32_t FirstRewardType = 0;
  std::int32_t RepeatRewardType = 0;
  std::int32_t RepeatRewardExpType = 0;
  std::int32_t RepeatRewardExpID = 0;
  std::int32_t RepeatRewardExpValue = 0;
  void Columns(Cells& cells) override;

 private:
  static TowerOfOrdearStageType ParsingIntToStageType(std::int32_t value);
};

// A reward of the arena: for reaching a tier (0), for a day (1) or for a season (2).
struct TableDataResultRank : ITableData {
  std::int32_t id = 0;
  std::int32_t resultType = 0;
  std::int32_t rankTierType = 0;
  std::int32_t resultCondition = 0;
  std::int32_t resetDay = 0;
  std::int32_t resultItemType = 0;
  std::int32_t resultItemId = 0;
  std::int32_t resultItemValue = 0;
  std::int32_t resultGoldValue = 0;
  std::int32_t resultGreenRubyValue = 0;
  std::int32_t resultRedRubyValue = 0;
  std::string desc;
  void Columns(Cells& cells) override;
};

// A reward for a range of places of a ranking.
struct TableDataResultRankBoardReward : ITableData {
  std::int32_t rankingType = 0;
  std::int32_t rewardBuffId = 0;
  std::int32_t buffValue = 0;
  std::int32_t rewardItemType = 0;
  std::int32_t itemValue = 0;
  std::string rewardFileName;
  std::int32_t minRank = 0;
  std::int32_t maxRank = 0;
  std::string itemLocalize;
  std::int32_t mailPathId = 0;
  void Columns(Cells& cells) override;
};

// A reward for a range of places of the arena's season.
struct TableDataResultRankSeason : ITableData {
  std::int32_t redruby_id = 0;
  std::int32_t redruby_value = 0;
  std::string reward_file_name;
  std::int32_t season_min_rank = 0;
  std::int32_t season_max_rank = 0;
  std::int32_t season_etc_rank = 0;
  std::string item_localize;
  std::string desc;
  std::int32_t mail_path_id = 0;
  void Columns(Cells& cells) override;
};

// The rewards of a monster of the field.
struct TableDataMMOResult : ITableData {
  std::int32_t monster_lv = 0;
  std::array<std::int32_t, 20> DropItems{};
  std::array<std::int32_t, 20> DropItemsRate{};
  void Columns(Cells& cells) override;
};

// A tier of the arena.
struct TableDataRankTier : ITableData {
  std::int32_t id = 0;
  std::string name_kor;
  std::string rank_tier_icon;
  std::int32_t rank_tier_type = 0;
  std::int32_t rank_point = 0;
  std::int32_t h_rank_tier_id = 0;
  std::int32_t h_rank_point = 0;
  std::int32_t r_rank_tier_id = 0;
  std::int32_t r_rank_point = 0;
  std::int32_t reset_rank_per = 0;
  std::array<std::int32_t, 2> rank_buff_id{};
  std::array<std::int32_t, 2> rank_buff_value{};
  std::int32_t cost = 0;
  std::string rank_name;
  std::string rank_desc;
  void Columns(Cells& cells) override;
};

// The pictures of a group of results.
struct TableDataStageResultGroup : ITableData {
  std::string sprite_path;
  std::string sprite_bg_small;
  std::string sprite_bg_big;
  void Columns(Cells& cells) override;
};

// How a reward is shown.
struct TableDataRewardUI : ITableData {
  std::int32_t id = 0;
  std::string type;
  std::string name_kor;
  std::string name_eng;
  std::string sprite_name;
  std::string bg_sprite_name;
  void Columns(Cells& cells) override;
};

// The points of a match.
struct TableDataRankPoint : ITableData {
  std::int32_t id = 0;
  std::int32_t provide_point = 0;
  std::int32_t win_point = 0;
  std::int32_t draw_point = 0;
  std::int32_t lose_point = 0;
  std::int32_t winning_streak = 0;
  void Columns(Cells& cells) override;
};
