#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/table_data.h"

// An item or a currency that a quest or mission pays.
struct QuestReward {
  std::int32_t type = 0; // ProductType
  std::int32_t id = 0;
  std::int32_t count = 0;
};

// A quest of the world.
struct TableDataQuestMMO : ITableData {
  static constexpr int passStoreNum = 100; // the PopupValue that opens the store of passes
  std::int32_t questID = 0;
  std::int32_t repeatType = 0;
  std::int32_t questType = 0;
  std::int32_t iconID = 0;
  std::string localize_questtitle;
  std::string localize_title;
  std::string localize_description;
  std::string localize_description_detail;
  std::int32_t quest_level = 0;
  std::int32_t npc_start_id = 0;
  std::int32_t npc_end_id = 0;
  std::int32_t questid_prequest = 0;
  std::int32_t exception_condition = 0;
  std::int32_t npcid_condition = 0;
  std::int32_t count_condition = 0;
  std::int32_t condition_1 = 0;
  std::int32_t condition_2 = 0;
  std::int32_t reward1_type = 0;
  std::int32_t reward1_id = 0;
  std::int32_t reward1_conunt = 0;
  std::int32_t reward2_type = 0;
  std::int32_t reward2_id = 0;
  std::int32_t reward2_conunt = 0;
  std::int32_t reward3_type = 0;
  std::int32_t reward3_id = 0;
  std::int32_t reward3_conunt = 0;
  std::int32_t start_conversation_id = 0;
  std::int32_t end_conversation_id = 0;
  std::int32_t pathfind_link_id = 0;
  std::int32_t mapTableReferenceID = 0;
  std::array<std::int32_t, 4> gradeRewardGold{}; // for the grades S, A, B and C
  std::array<std::int32_t, 4> gradeRewardExp{};
  std::int32_t directMoveTicketID = 0;
  std::int32_t directMoveTicketFee = 0;
  std::array<std::int32_t, 5> gachaCostGoldFee{}; // the price of drawing another grade
  std::int32_t OverRefID = 0;
  std::int32_t episode_refID = 0;
  std::int32_t category_GroupID = 0;
  std::int32_t category_Group_SubID = 0;
  std::int32_t hudType = 0;
  std::int32_t ready_npc_portalID = 0;
  std::int32_t progress_npc_portalID = 0;
  std::int32_t complete_npc_portalID = 0;
  std::int32_t show_epilogue_index = 0;
  std::int32_t WorldMapTargetID = 0;
  std::int32_t WorldMapCompleteID = 0; // place on the world map to which a finished quest leads
  std::int32_t force_info_visible = 0;
  std::int32_t helper_id = 0;
  std::int32_t next_quest_id = 0;
  std::int32_t tutorial = 0;
  std::int32_t makeItem = 0;
  std::int32_t displayIndex = 0; // the number that the player sees
  std::array<std::int32_t, 5> gachaCostCashFee{};
  std::array<std::int32_t, 5> gachaCostRedRubyFee{};
  std::int32_t PopupType = 0; // 1 opens the shop, 2 the event board
  std::int32_t PopupValue = 0;
  void Columns(Cells& cells) override;
  std::vector<QuestReward> Rewards() const; // up to three, besides gold and experience

  struct Fee {
    std::int32_t currency; // a row of Wealth
    std::int32_t amount;
  };
  Fee GradeFee(std::size_t renewals) const; // the price after this many renewals
};

// The extra reward for a hunt that continues after the quest is done, in ten-thousandths.
struct TableDataQuestOverType : ITableData {
  std::int32_t step1_rates = 0;
  std::int32_t step1_exp_rates = 0;
  std::int32_t step1_gold_rates = 0;
  std::int32_t step2_rates = 0;
  std::int32_t step2_exp_rates = 0;
  std::int32_t step2_gold_rates = 0;
  std::int32_t step3_rates = 0;
  std::int32_t step3_exp_rates = 0;
  std::int32_t step3_gold_rates = 0;
  void Columns(Cells& cells) override;

  // The step that a continued hunt has reached. There are up to three; more kills after the last add nothing.
  struct Reach {
    int step = 0;
    bool isMost = false;
  };
  Reach ReachOf(int count, int needed) const;

  // The guaranteed part of a reward, and what the reached step adds.
  using Rates = std::array<std::int32_t, 3>;
  Rates GoldRates() const { return {step1_gold_rates, step2_gold_rates, step3_gold_rates}; }
  Rates ExpRates() const { return {step1_exp_rates, step2_exp_rates, step3_exp_rates}; }
  static int Total(int reward, const Rates& rates, const Reach& reach);
  static int StepBonus(int reward, const Rates& rates, int step);
};

// A quest that a scroll starts.
struct TableDataQuestScroll : ITableData {
  std::int32_t questID = 0;
  std::int32_t repeatType = 0;
  std::int32_t questType = 0;
  std::int32_t iconID = 0;
  std::string localize_questtitle;
  std::string localize_title;
  std::string localize_description;
  std::string localize_description_detail;
  std::int32_t quest_level = 0;
  std::int32_t exception_condition = 0;
  std::int32_t npcid_condition = 0;
  std::int32_t count_condition = 0;
  std::int32_t condition_1 = 0;
  std::int32_t condition_2 = 0;
  std::int32_t pathfind_link_id = 0;
  std::int32_t directMoveTicketID = 0;
  std::int32_t directMoveTicketFee = 0;
  std::int32_t rewardGold = 0;
  std::int32_t rewardExp = 0;
  std::int32_t reward1_type = 0;
  std::int32_t reward1_id = 0;
  std::int32_t reward1_conunt = 0;
  std::int32_t reward2_type = 0;
  std::int32_t reward2_id = 0;
  std::int32_t reward2_conunt = 0;
  std::int32_t reward3_type = 0;
  std::int32_t reward3_id = 0;
  std::int32_t reward3_conunt = 0;
  std::int32_t hudType = 0;
  std::int32_t progress_npc_portalID = 0;
  void Columns(Cells& cells) override;
  std::vector<QuestReward> Rewards() const; // up to three, besides gold and experience
};

// The common part of missions and achievements.
struct QuestMission : ITableData {
  std::int32_t questID = 0;
  std::int32_t periodType = 0; // tab that lists the mission, a QUEST_TAB
  std::int32_t iconID = 0;
  std::int32_t questType = 0;
  std::string localize_title;
  std::string localize_description;
  std::int32_t title_color = 0;
  std::int32_t exception_condition = 0;
  std::int32_t item_condition = 0;
  std::int32_t count_condition = 0;
  std::int32_t condition_1 = 0;
  std::int32_t condition_2 = 0;
  std::int32_t reward1_type = 0;
  std::int32_t reward1_id = 0;
  std::int32_t reward1_conunt = 0;
  std::int32_t reward1_iconid = 0;
  std::int32_t reward2_type = 0;
  std::int32_t reward2_id = 0;
  std::int32_t reward2_conunt = 0;
  std::int32_t reward2_iconid = 0;
  std::int32_t reward3_type = 0;
  std::int32_t reward3_id = 0;
  std::int32_t reward3_conunt = 0;
  std::int32_t reward3_iconid = 0;
  void Columns(Cells& cells) override;
  std::vector<QuestReward> Rewards() const; // up to three
};

// A mission that comes back every day, week or month.
struct TableDataQuestPeriod : QuestMission {
  std::string sceneName;
  std::int32_t activeday = 0; // 7 every day, else one day of the week
  void Columns(Cells& cells) override;
};

// An achievement.
struct TableDataQuestAchieve : QuestMission {
  std::int32_t preQuest = 0;
  std::int32_t afterQuest = 0;
  std::int32_t desc_local_value = 0;
  void Columns(Cells& cells) override;
};

// A node in the journal's tree of quests.
struct TableDataQuestCategory : ITableData {
  std::int32_t group_down = 0; // number of this category
  std::int32_t group_upper = 0; // number of the category above it
  std::int32_t depthUI = 0;
  std::string localize_name;
  std::int32_t group_idx = 0;
  std::int32_t group_sub_idx = 0; // lists the quests with this category_Group_SubID
  bool visible = false;
  void Columns(Cells& cells) override;
};

// A step of a story.
struct TableDataQuestEpisode : ITableData {
  std::int32_t episode_groupid = 0;
  std::string localize_episode_title;
  std::string localize_contents_title;
  std::string localize_description;
  std::int32_t current_step = 0;
  std::int32_t max_step = 0;
  void Columns(Cells& cells) override;
};
