#pragma once
#include "engine/scene/kind.h"
#include "features/events/event_data.h"
#include "ui/lists/row_pool.h"

class DimButton;
class Label;

// Offers an advertisement. If the player watches it, he gets an event's claimed reward once more. Hidden if
// the tables have no advertisement for the reward.
class EventAd : public Component {
 public:
  static void Describe(Kind<EventAd>& kind);
  void Show(std::uint32_t eventID, int index, bool isReceived);
  void OnClickShowAdPopcorn();

 private:
  int adID = -1;
  Ref<SceneObject> on, off;
};

// Shows the reward for one day, or for the whole event.
class UI_EventBoard_RewardItem : public Component {
 public:
  static void Describe(Kind<UI_EventBoard_RewardItem>& kind);
  void initUI(const EventRewardInfo& info);
  void OnClicked_Item();

 private:
  EventRewardInfo rewardInfo;
  Ref<UI_Quest_RewardSlot> slot;
  Ref<Label> day;
  Ref<SceneObject> checked, claim;
  Ref<EventAd> ad;
};

// Row with a goal: what it asks for, how much of that is done, and its rewards.
class UI_EventBoard_Slot : public Component {
 public:
  static void Describe(Kind<UI_EventBoard_Slot>& kind);
  // `today` is the day that a claim has to name, if the event has days.
  void initUI(const EventMissionSlot& mission, int today = 0);
  void OnClicked_Item();

 private:
  EventMissionSlot slotInfo;
  int startDay = 0;
  Ref<Label> nameLabel, descriptionLabel, valueLabel, buttonLabel;
  Ref<DimButton> button;
  Ref<SceneObject> rewards;
  Ref<EventAd> ad;
  RowPool<UI_Quest_RewardSlot> listItemSlots;
};
