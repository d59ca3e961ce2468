#pragma once
#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/popups/common_popup.h"

class Label;
class UI_DayAttandanceReward;
class UI_SelectReward;

// Calendar with the rewards for coming: one for each of 28 days, and one for each of seven days in a row. The
// server has given the rewards already, and this popup only shows them. It opens automatically once a day.
class UI_PopupAttendance : public CommonPopup {
 public:
  static void Describe(Kind<UI_PopupAttendance>& kind);
  void OnClickClose() { CloseOwn(byCloseEvent); }
  // Shows what the touched day gives, until the next touch.
  void ShowCard(const UI_DayAttandanceReward& day) const;
  void OnClickTouchBG() const;

 private:
  void RegisterEventObject() override;
  void EventOpen();
  void ShowAttendance();
  void CloseEvent();

  Ref<Label> rewardInfoLabel;
  Ref<UI_SelectReward> selectReward;
  Ref<SceneObject> touchBG;
  bool isOpen = false;
};

// A day in the calendar. Past days are ticked, and today is stamped.
class UI_DayAttandanceReward : public Component {
 public:
  static void Describe(Kind<UI_DayAttandanceReward>& kind);
  void Show(int day, const std::string& text, int today);
  void OnClick() const;

  struct Card {
    std::string icon, name, explanation;
  };
  Card card;
  Ref<UI_Quest_RewardSlot> slot; // shows the day's reward

 private:
  Ref<Label> label;
  Ref<SceneObject> check, highlight;
};

namespace CommonMethod {

enum class AttendType : std::int32_t { NONE, NEW_USER, NORMAL_USER, COMBACK_USER, EVENT };
inline AttendType attendType = AttendType::NORMAL_USER;
inline int normalAttend = 0;
inline int contAttend = 0;

} // namespace CommonMethod
