#pragma once
#include "ui/popups/common_popup.h"
#include "ui/rewards/ui_quest_reward_slot.h"

class Label;

// The calendar of rewards for coming: 28 days, and those for seven in a row. The server has given them; this
// only shows them, once a day unasked.
class UI_PopupAttendance : public CommonPopup {
 public:
  static void Describe(Kind<UI_PopupAttendance>& kind);
  void OnClickClose() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override;
  void EventOpen();
  void CloseEvent();

  Ref<Label> rewardInfoLabel;
  bool isOpen = false;
};

// A day of it. Past ones are ticked, and today's is stamped.
class UI_DayAttandanceReward : public Component {
 public:
  static void Describe(Kind<UI_DayAttandanceReward>& kind);
  void Show(int day, const std::string& text, int today);

  Ref<UI_Quest_RewardSlot> slot; // for its reward

 private:
  Ref<Label> label;
  Ref<SceneObject> check, highlight;
};
