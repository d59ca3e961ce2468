#pragma once
#include "features/rewards/ui_quest_reward_slot.h"
#include "ui/popups/common_popup.h"

class Label;
class UI_DayAttandanceReward;
class UI_SelectReward;

// The calendar of rewards for coming: 28 days, and those for seven in a row. The server has given them; this
// only shows them, once a day unasked.
class UI_PopupAttendance : public CommonPopup {
 public:
  static void Describe(Kind<UI_PopupAttendance>& kind);
  void OnClickClose() { CloseOwn(byCloseEvent); }
  // What the touched day brings, until the next touch.
  void ShowCard(const UI_DayAttandanceReward& day) const;
  void OnClickTouchBG() const;

 private:
  void RegisterEventObject() override;
  void EventOpen();
  void CloseEvent();

  Ref<Label> rewardInfoLabel;
  Ref<UI_SelectReward> selectReward;
  Ref<SceneObject> touchBG;
  bool isOpen = false;
};

// A day of it. Past ones are ticked, and today's is stamped.
class UI_DayAttandanceReward : public Component {
 public:
  static void Describe(Kind<UI_DayAttandanceReward>& kind);
  void Show(int day, const std::string& text, int today);
  void OnClick() const;

  struct Card {
    std::string icon, name, explanation;
  };
  Card card;
  Ref<UI_Quest_RewardSlot> slot; // for its reward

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
