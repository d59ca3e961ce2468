#pragma once
#include "features/events/event_panel.h"
#include "player/items/item_kinds.h"
#include "protocol/content/roulettes.h"
#include "ui/lists/row_pool.h"
#include "ui/widgets/price.h"

class Countdown;
class DimButton;
class Label;
class RouletteSlot;
class UI_EventBoard_Roulette_RewardSlot;
class UI_Quest_RewardSlot;
struct TableDataEventRoulette;

// A wheel of ten prizes. A draw costs tickets or a currency, or now and then nothing; ten in a row go out one
// after the other. Points won with each draw buy what lies beside the wheel.
class UI_EventBoard_Roulette : public EventPanel {
 public:
  static inline Ref<UI_EventBoard_Roulette> instance;

  static void Describe(Kind<UI_EventBoard_Roulette>& kind);
  void OnCreate() override { instance = *this; }
  void Show(const EventInfo& event) override;

  void OnClickGamble(int times);
  void OnClickSkip(); // shows the rest of the draws quickly, or all at once
  void OnClickStop(); // after the draw under way

  void OnClick_GoShop();
  // What has been won and wasn't shown yet is told in a line.
  void OnDisable() override { TellUnsaid(); }

  // What the server says. These two answer false for a prize of another wheel.
  bool ShowResult(std::int32_t rouletteID, int step);
  bool ShowResults(const std::vector<std::uint32_t>& rouletteIDs);
  void SetFreePlays(int played, int most, std::optional<DateTime> next = {});
  void SetDailyPlays(std::uint32_t played, std::uint32_t most);
  void SetStep(int step, double validSeconds);
  void ShowPrices(); // and the points

 private:
  enum class Type { normal = 1, ticketsOnly = 4, withFreePlays = 6, steps = 100 };

  void AskForState() const;
  Cost PriceOf(int draws) const;
  void Draw();
  Routine Spin(std::size_t slot);
  void TellUnsaid();
  void EndSeries();
  void EndUnlessTurning(); // a prize that the table lacks sets no hand going

  Ref<Label> title, desc, step, won, points, daily;
  Ref<Countdown> freeTime, stepTime;
  Ref<DimButton> once, ten;
  Ref<Price> onceCost, tenCost;
  Ref<SceneObject> freeMark, wheel, hand, playing, popup, exchange;
  RowPool<UI_EventBoard_Roulette_RewardSlot> exchangeSlots;

  std::uint32_t groupId = 0;
  Type type = Type::normal;
  std::vector<const TableDataEventRoulette*> rows; // in the order of the wheel's slots
  SharedItems lst_roulette; // won in this series
  int drawCount = 0; // that are still to come
  int currentStep = 1; // of a wheel with steps: the next draw's
  int drawnStep = 0; // of the draw that is shown; 0 on another wheel
  RoutineHandle turning; // of the hand
  std::string unsaid; // what has been won, until the hand stops at it
  bool isFree = false, isSkip = false, isDrawing = false;
};

// For a draw whose wheel isn't seen any more. The step is that of a wheel of steps, and else 0.
void TellPrize(std::int32_t rouletteID, int step);
// The same for what was drawn in one go.
void TellPrizes(const std::vector<std::uint32_t>& rouletteIDs);

// A draw on a wheel of steps.
struct StepDraw : Request_Event_Roulette2_Play {
  explicit StepDraw(int step);
  int step;
};

// A prize on the wheel.
class RouletteSlot : public Component {
 public:
  static void Describe(Kind<RouletteSlot>& kind);
  void Show(const TableDataEventRoulette& row, bool isPartOfPrice);

 private:
  Ref<UI_Quest_RewardSlot> reward;
  Ref<Label> label;
};

// What points buy.
class UI_EventBoard_Roulette_RewardSlot : public Component {
 public:
  static void Describe(Kind<UI_EventBoard_Roulette_RewardSlot>& kind);
  void InitDataSetting(const TableDataEventRoulette& row);
  void OnClickExchange();

 private:
  std::uint32_t id = 0;
  Ref<UI_Quest_RewardSlot> slot;
  Ref<DimButton> button;
  Ref<Price> price;
};
