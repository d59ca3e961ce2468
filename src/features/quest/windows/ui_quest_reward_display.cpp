/*
 * Turns a quest into reward lines and shows them in a strip. RewardsOf puts the items of the table
 * row first, then gold and experience, while BonusOf yields just gold and experience. initUI draws
 * what RewardsOf returns, or hides the strip if that is empty.
 */
#include "features/quest/windows/ui_quest_reward_display.h"

#include "engine/animation/tween.h"
#include "features/quest/quest_guide_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/items/item_records.h"
#include "tables/rows/kinds/wealth_type.h"

COMPONENT(UI_Quest_RewardDisplay);

namespace {

using Rewards = std::vector<RewardLine>;

void Add(Rewards& rewards, WealthType currency, int amount) {
  // An amount of 0 or less adds no line, so a quest without gold, for example, gets no gold slot.
  if (amount > 0)
    rewards.push_back({static_cast<int>(ProductType::Goods), static_cast<std::int32_t>(currency), amount});
}

Rewards ItemsOf(const auto& row) {
  Rewards items;
  for (const auto& [type, id, count] : row.Rewards()) {
    // Equipment depends on the class, so its id is swapped for the one that fits the leader's
    // character. Other products keep the table's id.
    const bool isForClass = ProductType{type} == ProductType::Equip;
    const std::int32_t own =
        isForClass ? GameItem::GetItemID_CharacterType(id, UserInfo::instance().Account().LeaderCharater)
                   : id;
    items.push_back({type, own, count});
  }
  return items;
}

} // namespace

std::vector<RewardLine> RewardsOf(const QuestInfo& quest) {
  Rewards rewards = OfRow(quest, [](const auto& row) { return ItemsOf(row); });
  const auto* scroll = quest.QuestScroll;
  // A scroll's row holds its own amounts. For other quests the guide works them out, and the flag
  // `true` sets this sum apart from the one in BonusOf.
  Add(rewards, WealthType::Gold,
      scroll ? scroll->rewardGold : QuestGuideManager::GetOverType_Gold(quest, true));
  Add(rewards, WealthType::EXP, scroll ? scroll->rewardExp : QuestGuideManager::GetOverType_Exp(quest, true));
  return rewards;
}

std::vector<RewardLine> BonusOf(const QuestInfo& quest) {
  Rewards rewards;
  Add(rewards, WealthType::Gold, QuestGuideManager::GetOverType_Gold(quest, false));
  Add(rewards, WealthType::EXP, QuestGuideManager::GetOverType_Exp(quest, false));
  return rewards;
}

void UI_Quest_RewardDisplay::Describe(Kind<UI_Quest_RewardDisplay>& kind) {
  kind.Widget("Frame", &UI_Quest_RewardDisplay::fade);
  kind.Widget("Frame/Grid", &UI_Quest_RewardDisplay::grid);
}

void UI_Quest_RewardDisplay::initUI(const std::shared_ptr<QuestInfo>& info) {
  const std::vector<RewardLine> rewards = info ? RewardsOf(*info) : std::vector<RewardLine>();
  Object().SetActive(!rewards.empty());
  // A null `info` gives an empty list too, so this return also protects the use of info->QuestID
  // below.
  if (rewards.empty()) return;
  ShowRewards(slots, rewards, *grid, info->QuestID);
  for (std::size_t i = 0; i < slots.Count(); ++i) slots[i].ShowName();
  fade->Restart();
}
