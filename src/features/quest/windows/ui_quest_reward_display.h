#pragma once
#include "features/rewards/ui_quest_reward_slot.h"

class Tween;
struct QuestInfo;

// What a quest gives, as every window shows it and the server pays it: its item, then gold and experience of
// its grade.
std::vector<RewardLine> RewardsOf(const QuestInfo& quest);
// What the step that a hunt has come to adds.
std::vector<RewardLine> BonusOf(const QuestInfo& quest);

// A strip with them: "Prefabs/OutGame/Quest/Display_QuestReward".
class UI_Quest_RewardDisplay : public Component {
 public:
  static void Describe(Kind<UI_Quest_RewardDisplay>& kind);

  // Hidden when there is nothing to show.
  void initUI(const std::shared_ptr<QuestInfo>& _info);

 private:
  Ref<SceneObject> grid;
  Ref<Tween> fade;
  RowPool<UI_Quest_RewardSlot> slots;
};
