#pragma once
#include "gear/rewards/ui_quest_reward_slot.h"

class Tween;
struct QuestInfo;

// Returns the quest's reward as the server pays it: the item, then gold and experience for the quest's grade.
std::vector<RewardLine> RewardsOf(const QuestInfo& quest);
// Returns what the present bonus step of a hunt adds to the reward.
std::vector<RewardLine> BonusOf(const QuestInfo& quest);

// Strip that shows a quest's reward. Its template is "Prefabs/OutGame/Quest/Display_QuestReward".
class UI_Quest_RewardDisplay : public Component {
 public:
  static void Describe(Kind<UI_Quest_RewardDisplay>& kind);

  // Hides the strip if there is nothing to show.
  void initUI(const std::shared_ptr<QuestInfo>& info);

 private:
  Ref<SceneObject> grid;
  Ref<Tween> fade;
  RowPool<UI_Quest_RewardSlot> slots;
};
