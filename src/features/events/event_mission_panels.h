#pragma once
#include "features/events/event_panel.h"
#include "features/events/event_rows.h"

class ScrollView;

// Title and dates of an event, and the time that is left.
class EventHead : public Component {
 public:
  static void Describe(Kind<EventHead>& kind);
  void OnFrame() override;
  void Show(const EventInfo& event, const std::string& name, const std::string& time);

 private:
  std::string TimeText() const;

  Ref<Label> title, date;
  std::string strDate; // text with placeholders for the dates
  EventInfo shown;
};

// Panel with goals for the player, for his guild or for the whole server.
class UI_EventBoard_Missions : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_Missions>& kind);
  void Show(const EventInfo& event) override;
  void OnClickGotoShop();

 private:
  Ref<EventHead> head;
  Ref<Label> nameLabel, valueLabel; // name and total of what everybody does together
  Ref<SceneObject> shopButton, grid;
  RowPool<UI_EventBoard_Slot> rows;
};

// Panel with rewards for coming on seven days.
class UI_EventBoard_Day7 : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_Day7>& kind);
  void Show(const EventInfo& event) override;

 private:
  Ref<EventHead> head;
  Ref<Label> attendedDays, addText;
  Ref<SceneObject> center, grid;
  Ref<UI_EventBoard_RewardItem> finalReward;
  RowPool<UI_EventBoard_RewardItem> days;
};

class EventDayTab;

// Panel for seven days that have goals of their own. A day opens on its date.
class UI_EventBoard_DayMission : public EventPanel {
 public:
  static void Describe(Kind<UI_EventBoard_DayMission>& kind);
  void Show(const EventInfo& event) override;
  void ChangeSelectDay(int day);

 private:
  Ref<EventHead> head;
  Ref<SceneObject> tabs, grid;
  Ref<ScrollView> list;
  Ref<UI_EventBoard_RewardItem> dayReward, finalReward;
  RowPool<EventDayTab> listDepth0;
  RowPool<UI_EventBoard_Slot> rows;
  std::uint32_t eventID = 0;
  int selectDay = 0; // 0 for today
};

class EventDayTab : public Component {
 public:
  static void Describe(Kind<EventDayTab>& kind);
  void Show(int day, bool isOpen, bool isSelected, bool hasReward, Ref<UI_EventBoard_DayMission> owner);
  void OnClick_Depth0();

 private:
  int number = 0;
  Ref<UI_EventBoard_DayMission> panel;
  Ref<Label> label;
  Ref<SceneObject> selected, closed, newIcon;
};
