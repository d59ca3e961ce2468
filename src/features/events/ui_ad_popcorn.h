/*
 * Declares the popup for the day's advertisements and the component for one advertisement. The
 * slot is handed its number, its table row and its state in a single call, and has no field for
 * the player's progress, so a changed state needs another Show.
 */
#pragma once
#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/popups/common_popup.h"

class DimButton;
class Label;
struct TableDataMarketingReward;

// The day's advertisements. The player watches them in their order, and gets one reward for each.
class UI_AdPopcorn : public CommonPopup {
 public:
  static void Describe(Kind<UI_AdPopcorn>& kind);
  void OnCloseButton() { CloseOwn(byCloseEvent); }
  void OnAdButtonClick(int index);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup();
  void SetRewardState();

  bool isOpen = false;
};

class AdSlot : public Component {
 public:
  enum class AdSlotState { Ready, Waiting, Rewarded };

  static void Describe(Kind<AdSlot>& kind);
  void Show(int number, const TableDataMarketingReward& row, AdSlotState state);

 private:
  Ref<Label> numberLabel, adButtonLabel;
  Ref<UI_Quest_RewardSlot> item;
  Ref<SceneObject> checkedSprite, inactiveSprite;
  Ref<DimButton> adButton;
};
