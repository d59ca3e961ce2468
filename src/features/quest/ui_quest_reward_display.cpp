/*
 * Turns a quest into a list of reward lines and shows them in a grid, or hides the object when
 * there are none. initUI gets the lines from RewardsOf, which reads the MMO row if the quest has
 * one and otherwise the scroll row.
 */
#include "features/quest/ui_quest_reward_display.h"

#include "engine/animation/tween.h"
#include "features/quest/quest_guide_manager.h"
#include "player/account/wealth_type.h"
#include "protocol/items/item_records.h"

COMPONENT(UI_Quest_RewardDisplay);

std::vector<RewardLine> RewardsOf(const QuestInfo& quest) {
  std::vector<RewardLine> lines;
  // Drops a line whose id or count is 0 or less, so unused reward columns and zero amounts of gold
  // leave no empty slot.
  const auto add = [&lines](int type, std::int32_t id, int count) {
    if (id > 0 && count > 0) lines.push_back({type, id, count});
  };
  const auto addWealth = [&add](WealthType currency, int amount) {
    add(static_cast<int>(ProductType::Goods), static_cast<std::int32_t>(currency), amount);
  };
  const auto addItem = [&add](const auto& row) { add(row.reward1_type, row.reward1_id, row.reward1_conunt); };
  if (quest.QuestMMO) {
    addItem(*quest.QuestMMO);
    addWealth(WealthType::Gold, QuestGuideManager::GetOverType_Gold(quest, true));
    addWealth(WealthType::EXP, QuestGuideManager::GetOverType_Exp(quest, true));
  } else if (quest.QuestScroll) {
    addItem(*quest.QuestScroll);
    addWealth(WealthType::Gold, quest.QuestScroll->rewardGold);
    addWealth(WealthType::EXP, quest.QuestScroll->rewardExp);
  }
  return lines;
}

void UI_Quest_RewardDisplay::Describe(Kind<UI_Quest_RewardDisplay>& kind) {
  kind.Widget("Frame", &UI_Quest_RewardDisplay::fade);
  kind.Widget("Frame/Grid", &UI_Quest_RewardDisplay::grid);
}

void UI_Quest_RewardDisplay::initUI(const std::shared_ptr<QuestInfo>& _info) {
  // A null quest counts as one without rewards, so past the early return `_info` is known to be
  // non-null.
  const std::vector<RewardLine> rewards = _info ? RewardsOf(*_info) : std::vector<RewardLine>();
  Object().SetActive(!rewards.empty());
  if (rewards.empty()) return;
  ShowRewards(slots, rewards, *grid, _info->QuestID);
  fade->Restart();
}
