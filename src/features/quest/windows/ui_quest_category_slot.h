#pragma once
#include <memory>

#include "gear/rewards/ui_quest_reward_slot.h"

struct QuestInfo;

// A quest of the journal. A tap opens its window.
class UI_QuestCategory_Slot : public Component {
 public:
  static void Describe(Kind<UI_QuestCategory_Slot>& kind);

  // `isMarked`: the journal was opened for this quest.
  void initUI(const std::shared_ptr<QuestInfo>& quest, bool isMarked);
  void OnClicked_QuestInfo();

 private:
  void SetHeadline();
  void SetReward();

  Ref<Label> titleLabel, categoryLabel, descriptionLabel;
  Ref<Sprite> headSprite, rankSprite;
  Ref<SceneObject> completeObject, progressIconObject, completeIconObject, currentQuestEffect, dimmed,
      gridReward;
  std::shared_ptr<QuestInfo> currentQuestInfo;
  RowPool<UI_Quest_RewardSlot_Tiny> listItemSlots;
};
