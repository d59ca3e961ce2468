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

  Ref<Label> lbl_title, lbl_category, lbl_description;
  Ref<Sprite> spt_head, spt_rank;
  Ref<SceneObject> obj_complete, obj_progress_icon, obj_complete_icon, CurrentQuestEffect, Dimmed, gridReward;
  std::shared_ptr<QuestInfo> currentQuestInfo;
  RowPool<UI_Quest_RewardSlot_Tiny> listItemSlots;
};
