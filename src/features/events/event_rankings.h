#pragma once
#include "features/events/event_panel.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/ui_scroll_view.h"

class Countdown;
class Label;
class Sprite;
class UI_InvenTap;
struct Receive_CNRank_List;
struct Receive_Rank_Event_List;

// A place in the ranking of an event, and its rewards.
struct EventPlace {
  int rank = 0; // 0 if the player has no place
  std::string name, score;
  std::vector<RewardLine> rewards{};
  std::string band{}; // names the range of places that get the same rewards
  bool isInCrystals = false; // true if the score is an amount of crystals
};

class EventRankRow : public UI_ScrollItem<EventPlace> {
 public:
  static void Describe(Kind<EventRankRow>& kind);
  void SetScrollItem(const EventPlace& place) override;

 private:
  Ref<Label> rankLabel, nameLabel, bandLabel, scoreLabel;
  Ref<Sprite> iconSprite; // for the first three places
  Ref<SceneObject> gemSprite, grid;
  RowPool<UI_Quest_RewardSlot> rewards;
};

class EventRankList : public UI_ScrollView<EventRankRow, EventPlace> {
 public:
  static void Describe(Kind<EventRankList>& kind) { kind.Extends<UI_ScrollView>(); }
};

// A ranking on the event board, such as of the players with the most wins or the highest spending.
class UI_EventBoard_Rank : public EventPanel {
 public:
  static inline Ref<UI_EventBoard_Rank> instance;

  static void Describe(Kind<UI_EventBoard_Rank>& kind);
  void OnCreate() override { instance = *this; }
  void Show(const EventInfo& event) override;
  void ShowRanking(const Receive_Rank_Event_List& ranking);
  void OnClickButton();

 private:
  Routine Ask();

  Ref<Label> title, desc, buttonLabel;
  Ref<SceneObject> button;
  Ref<EventRankRow> own;
  Ref<EventRankList> list;
  std::uint32_t eventID = 0;
  int moveUIId = -1; // category of the shop to which the button leads
};

// Window with a ranking for each of seven days.
class UI_CNRank_Frame : public Component {
 public:
  static inline Ref<UI_CNRank_Frame> instance;

  static void Describe(Kind<UI_CNRank_Frame>& kind);
  void OnCreate() override { instance = *this; }
  static void Ask(); // requests today's ranking
  static void Open(const Receive_CNRank_List& ranking);
  void OnClickDayButton(int date);
  void OnClickCloseButton() { backEntry.Close(); }

 private:
  void Init(const Receive_CNRank_List& ranking);
  void CloseEvent() { Object().SetActive(false); }
  void ShowDays() const;

  Ref<UI_InvenTap> days;
  Ref<Label> title, desc;
  Ref<Countdown> left;
  Ref<EventRankRow> own;
  Ref<EventRankList> list;
  static inline int date = 0; // the chosen day
  double asked = -1; // when the player last chose a day
  BackEntry backEntry;
};
