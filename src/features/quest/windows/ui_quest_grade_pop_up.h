#pragma once
#include <memory>
#include <vector>

#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/hub/back_entry.h"

struct QuestInfo;

// Row that shows a quest's reward at one grade.
class UI_QuestGrade_Slot : public Component {
 public:
  static void Describe(Kind<UI_QuestGrade_Slot>& kind);
  void SetSlotData(const QuestInfo& quest);

 private:
  Ref<Sprite> rankSprite;
  Ref<Label> descriptionLabel, countLabel;
  Ref<SceneObject> grid;
  RowPool<UI_Quest_RewardSlot> listItemSlots;
};

// Compares the grades of a quest.
class UI_QuestGrade_PopUp : public Component {
 public:
  static inline Ref<UI_QuestGrade_PopUp> instance;

  static void Describe(Kind<UI_QuestGrade_PopUp>& kind);
  void OnCreate() override { instance = *this; }

  // `quests` holds the same quest once for each grade.
  void SetQuestData(const std::vector<std::shared_ptr<QuestInfo>>& quests);
  void OnClicked_Close() { backEntry.Close(); }

  bool IsQuestGrade = false; // true while the window is open

 private:
  void CloseEvent() { Object().Destroy(); }

  Ref<Label> titleLabel;
  Ref<SceneObject> grid;
  RowPool<UI_QuestGrade_Slot> rows;
  BackEntry backEntry;
};
