/*
 * Fills the rows of quests, missions and their groups from table cells, and works out what a quest
 * pays and costs. Rewards lists the usable rewards of a row, and GradeFee gives the price of
 * renewing its grade. For quests that can be overfulfilled, ReachOf turns the count into a step,
 * which Total then uses to raise a reward.
 */
#include "tables/rows/quest_tables.h"

namespace {

// Works for any row with these nine field names, so the spelling `conunt` must stay the same in
// all of them.
std::vector<QuestReward> RewardsIn(const auto& row) {
  std::vector<QuestReward> rewards{{row.reward1_type, row.reward1_id, row.reward1_conunt},
                                   {row.reward2_type, row.reward2_id, row.reward2_conunt},
                                   {row.reward3_type, row.reward3_id, row.reward3_conunt}};
  // Type 0 is valid, whereas an id or count of 0 marks an unused place. The rest move up, so an
  // index in the result isn't the reward's number in the table.
  std::erase_if(rewards, [](const QuestReward& reward) {
    return reward.type < 0 || reward.id <= 0 || reward.count <= 0;
  });
  return rewards;
}

} // namespace

std::vector<QuestReward> TableDataQuestMMO::Rewards() const {
  return RewardsIn(*this);
}

std::vector<QuestReward> TableDataQuestScroll::Rewards() const {
  return RewardsIn(*this);
}

std::vector<QuestReward> QuestMission::Rewards() const {
  return RewardsIn(*this);
}

void TableDataQuestMMO::Columns(Cells& cells) {
  Keys(cells);
  cells(0, questID, repeatType, questType, iconID, localize_questtitle, localize_title, localize_description,
        localize_description_detail, quest_level, npc_start_id, npc_end_id, questid_prequest,
        exception_condition, npcid_condition, count_condition, condition_1, condition_2, reward1_type,
        reward1_id, reward1_conunt, reward2_type, reward2_id, reward2_conunt, reward3_type, reward3_id,
        reward3_conunt, start_conversation_id, end_conversation_id, pathfind_link_id, mapTableReferenceID);
  // Each of the four grades has three columns, of which the third is skipped: gold and experience
  // are in 30 and 31, then in 33 and 34, up to 39 and 40.
  for (int i = 0; i < 4; ++i) cells(30 + 3 * i, gradeRewardGold[i], gradeRewardExp[i]);
  cells(42, directMoveTicketID, directMoveTicketFee, gachaCostGoldFee, OverRefID, episode_refID,
        category_GroupID, category_Group_SubID, hudType, ready_npc_portalID, progress_npc_portalID,
        complete_npc_portalID, show_epilogue_index, WorldMapTargetID, WorldMapCompleteID, force_info_visible,
        helper_id, next_quest_id, tutorial, makeItem, displayIndex, gachaCostCashFee, gachaCostRedRubyFee,
        PopupType, PopupValue);
}

TableDataQuestMMO::Fee TableDataQuestMMO::GradeFee(std::size_t renewals) const {
  constexpr std::int32_t gold = 50000001, crystal = 50000002, cash = 50000010;
  const auto asks = [](const auto& fees) {
    return std::ranges::any_of(fees, [](int fee) { return fee > 0; });
  };
  // Renewals beyond the last step keep its price: with three steps, the fifth renewal costs as
  // much as the third. The step indexes all three lists, so the other two must be at least as long
  // as the gold one.
  const std::size_t step = std::min(renewals, gachaCostGoldFee.size() - 1);
  // One positive fee anywhere in a list selects its currency for all steps, even for a step that
  // is free. Note that gachaCostCashFee is paid in crystals and gachaCostRedRubyFee in cash.
  if (asks(gachaCostCashFee)) return {crystal, gachaCostCashFee[step]};
  if (asks(gachaCostRedRubyFee)) return {cash, gachaCostRedRubyFee[step]};
  return {gold, gachaCostGoldFee[step]};
}

void TableDataQuestOverType::Columns(Cells& cells) {
  Keys(cells);
  cells(1, step1_rates, step1_exp_rates, step1_gold_rates, step2_rates, step2_exp_rates, step2_gold_rates,
        step3_rates, step3_exp_rates, step3_gold_rates);
}

namespace {

// The total bonus of all steps up to this one.
float BonusUpTo(int reward, const TableDataQuestOverType::Rates& rates, int step) {
  // Step 0 gives no bonus, which lets Total and StepBonus ask for the step before the first. A
  // step must not exceed the number of rates.
  return step < 1 ? 0
                  : static_cast<float>(rates[static_cast<std::size_t>(step) - 1]) * 0.0001f *
                        static_cast<float>(reward);
}

} // namespace

TableDataQuestOverType::Reach TableDataQuestOverType::ReachOf(int count, int needed) const {
  if (count <= needed) return {};
  // The rates are shares of the needed count on top of it, not of the previous step: if 100 are
  // needed, rates of 5000, 10000 and 15000 end the steps at 150, 200 and 250. A count of exactly
  // 150 is still in step 1.
  const auto end = [needed](int rate) {
    return static_cast<float>(rate) * 0.0001f * static_cast<float>(needed) + static_cast<float>(needed);
  };
  const auto reached = static_cast<float>(count);
  if (reached <= end(step1_rates)) return {1};
  if (reached <= end(step2_rates)) return {2};
  return {3, reached >= end(step3_rates)};
}

// Only finished steps pay. With a reward of 200 and rates of 5000, 10000 and 15000, step 2 gives
// 200 + 100 = 300, step 3 gives 400, and only isMost adds the last step, for 500.
int TableDataQuestOverType::Total(int reward, const Rates& rates, const Reach& reach) {
  return static_cast<int>(static_cast<float>(reward) +
                          BonusUpTo(reward, rates, reach.isMost ? reach.step : reach.step - 1));
}

int TableDataQuestOverType::StepBonus(int reward, const Rates& rates, int step) {
  return static_cast<int>(BonusUpTo(reward, rates, step) - BonusUpTo(reward, rates, step - 1));
}

void TableDataQuestScroll::Columns(Cells& cells) {
  Keys(cells);
  cells(0, questID, repeatType, questType, iconID, localize_questtitle, localize_title, localize_description,
        localize_description_detail, quest_level, exception_condition, npcid_condition, count_condition,
        condition_1, condition_2, pathfind_link_id, directMoveTicketID, directMoveTicketFee, rewardGold,
        rewardExp, reward1_type, reward1_id, reward1_conunt, reward2_type, reward2_id, reward2_conunt,
        reward3_type, reward3_id, reward3_conunt, hudType, progress_npc_portalID);
}

// Leaves columns 7 and 8 to the derived rows, which give them different meanings. They call this
// method first and then add their own fields.
void QuestMission::Columns(Cells& cells) {
  Keys(cells);
  cells(0, questID, periodType, iconID, questType, localize_title, localize_description, title_color);
  cells(9, exception_condition, item_condition, count_condition, condition_1, condition_2, reward1_type,
        reward1_id, reward1_conunt, reward1_iconid, reward2_type, reward2_id, reward2_conunt, reward2_iconid,
        reward3_type, reward3_id, reward3_conunt, reward3_iconid);
}

void TableDataQuestPeriod::Columns(Cells& cells) {
  QuestMission::Columns(cells);
  cells(7, sceneName, activeday);
}

void TableDataQuestAchieve::Columns(Cells& cells) {
  QuestMission::Columns(cells);
  cells(7, preQuest, afterQuest);
  cells(26, desc_local_value);
}

void TableDataQuestCategory::Columns(Cells& cells) {
  Keys(cells);
  cells(1, group_down, group_upper, depthUI, localize_name, group_idx, group_sub_idx);
  // Only 1 makes the category visible; other numbers hide it.
  visible = cells.Get<std::int32_t>(7) == 1;
}

void TableDataQuestEpisode::Columns(Cells& cells) {
  Keys(cells);
  cells(1, episode_groupid, localize_episode_title, localize_contents_title, localize_description,
        current_step, max_step);
}
