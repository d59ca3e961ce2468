#pragma once
#include <memory>

#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/hub/back_entry.h"

class DimButton;
class Price;
class QuestSheet;
struct QuestInfo;

// Window of a scroll's quest. Here the player hands the quest in, gives it up, or warps the hero to it.
class UI_QuestInfo_Scroll : public Component {
 public:
  static inline Ref<UI_QuestInfo_Scroll> instance;

  static void Describe(Kind<UI_QuestInfo_Scroll>& kind);
  void OnCreate() override;

  // Opens the window, or updates it if it is open.
  void SetScrollData(const std::shared_ptr<QuestInfo>& quest);
  void OnClicked_Close() { backEntry.Close(); } // does nothing if the window isn't open
  void OnClicked_Any();
  void OnClicked_GiveUp();

  std::shared_ptr<QuestInfo> questInfo;
  bool IsQuestInfo = false; // true while the window is open

 private:
  void Draw();
  void CloseEvent();

  Ref<QuestSheet> sheet;
  Ref<Sprite> questIconSprite, rankSprite;
  Ref<SceneObject> grid;
  Ref<DimButton> leftButton, rightButton;
  Ref<Label> rightLabel;
  Ref<Price> moveFee;
  RowPool<UI_Quest_RewardSlot> listItemSlots;
  BackEntry backEntry;
};
