#pragma once
#include "features/events/event_panel.h"
#include "features/events/roulette.h"
#include "ui/lists/row_pool.h"

class Countdown;
class DimButton;
class Label;
class RouletteSlot;
class UI_EventBoard_Roulette_RewardSlot;
class UI_Quest_RewardSlot;

// A wheel with ten prizes, which turns the drawn prize to its pointer. Each draw also gives points, which buy
// the items beside the wheel.
class UI_EventBoard_Roulette : public EventPanel {
 public:
  static inline Ref<UI_EventBoard_Roulette> instance;

  static void Describe(Kind<UI_EventBoard_Roulette>& kind);
  void OnCreate() override { instance = *this; }
  void OnFrame() override;
  void Show(const EventInfo& event) override;

  void OnClickGamble(int times);
  void OnClickSkip() { roulette->Skip(); }
  void OnClickStop();
  void OnClickInputLimit(); // called when the player touches the screen while the wheel turns
  void OnClick_GoShop();

  // `IsOf` and the setters below are called with the server's messages. A message about free plays may come
  // late and belong to another wheel.
  bool IsOf(std::uint32_t group) const;
  void SetFreePlays(int played, int most, std::optional<DateTime> next = {});
  void SetDailyPlays(std::uint32_t played, std::uint32_t most);
  void SetStep(int step, double validSeconds);
  void ShowPrices(); // also shows the points

 private:
  Ref<Roulette> RouletteFor(const EventInfo& event, int eventType) const;
  Routine AskForState();
  Routine Turn();
  void SetAngle(float degrees);

  Ref<Label> title, desc, step, tickets, won, points, daily;
  Ref<Countdown> freeTime, stepTime;
  Ref<DimButton> once, ten;
  Ref<Price> onceCost, tenCost;
  Ref<SceneObject> freeMark, wheel, playing, stop, skip, popup, exchange;
  Ref<UI_Quest_RewardSlot> wonItem;
  RowPool<UI_EventBoard_Roulette_RewardSlot> exchangeSlots;

  Ref<Roulette> roulette;
  std::vector<const TableDataEventRoulette*> rows; // in the order of the wheel's slots
  RoutineHandle turning;
  bool isStopped = false; // the player has ended a series early, so its last prize stays until the next draw
};

// A prize on the wheel.
class RouletteSlot : public Component {
 public:
  static void Describe(Kind<RouletteSlot>& kind);
  // `text` replaces the amount, unless it is empty.
  void Show(const TableDataEventRoulette& row, const std::string& text);

 private:
  Ref<UI_Quest_RewardSlot> reward;
  Ref<Label> label;
};

// An item that points can buy.
class UI_EventBoard_Roulette_RewardSlot : public Component {
 public:
  static void Describe(Kind<UI_EventBoard_Roulette_RewardSlot>& kind);
  void InitDataSetting(const TableDataEventRoulette& row);
  void OnClickExchange();

 private:
  std::uint32_t id = 0;
  Ref<UI_Quest_RewardSlot> slot;
  Ref<Label> price;
  Ref<DimButton> button;
};
