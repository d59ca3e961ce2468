#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "protocol/content/roulettes.h"
#include "ui/widgets/price.h"

struct TableDataEventRoulette;

// Returns the id of the slot's prize. If it is equipment, returns the piece for the hero's class.
std::int32_t PrizeIn(const TableDataEventRoulette& slot);

// A prize from one slot of a wheel.
struct RoulettePrize {
  SharedItem Item() const;
  std::string Words() const;

  const TableDataEventRoulette* row = nullptr;
  int amount = 0;
};

// A series of draws on a wheel of the event board. Derived classes contain what differs between the wheels.
// Each draw is a request, and the next one is sent once the player has seen the last prize. After every draw,
// even a lost one, `GoOn` continues or ends the series.
class Roulette : public Component {
 public:
  static inline Ref<Roulette> instance; // the visible wheel

  static void Describe(Kind<Roulette>&) {}
  void OnCreate() override { instance = *this; }
  void OnDisable() override; // shows the prizes that the player hasn't seen yet as text

  void SetRouletteInfoData(std::vector<const TableDataEventRoulette*> slots) { rows = std::move(slots); }
  virtual void AskForState() const = 0;
  virtual std::vector<Cost> PriceOf(int draws) const = 0;
  virtual std::string WhyNot(int draws) const; // reason why the player can't draw so often; empty if he can
  // Text that replaces a slot's amount; empty if there is none.
  virtual std::string GetConvertValue(int) const { return {}; }

  virtual void Begin(int draws);
  void Skip(); // shows the remaining draws quickly, or all at once
  void Stop(); // ends the series after the present draw
  bool IsDrawing() const { return asked > 0 || turnsTo; }
  bool IsQuick() const { return isQuick; }
  bool HasMore() const { return drawCount > 0; }

  // Takes the prizes that the server has sent. Returns false if a prize belongs to another wheel. `isRest`:
  // all remaining draws of the series have one answer. Then a list shows the whole series.
  bool Handle(const std::vector<RoulettePrize>& prizes, bool isRest);
  // Prize to which the wheel has to turn. The wheel calls ShowPrize when it shows the prize, and then EndTurn
  // to continue the series.
  const std::optional<RoulettePrize>& TurnsTo() const { return turnsTo; }
  void ShowPrize() { ++seen; }
  void EndTurn();

  bool isFree = false; // true if the next draw is free

 protected:
  virtual std::shared_ptr<RequestPacket> Draw() const = 0;
  // Request for all remaining draws at once; null if the wheel can't do that.
  virtual std::shared_ptr<RequestPacket> DrawRest(int) const { return nullptr; }

  std::vector<const TableDataEventRoulette*> rows; // in the order of the slots

 private:
  void Ask(std::shared_ptr<RequestPacket> request);
  void GoOn();

  int drawCount = 0; // draws that are still to come
  int asked = 0; // requests without an answer
  std::vector<RoulettePrize> won;
  std::size_t seen = 0; // number of prizes in `won` that the player has seen
  std::optional<RoulettePrize> turnsTo;
  bool isQuick = false;
  bool hasRest = false; // the answer for all remaining draws has come
};

// Wheel whose draws cost tickets, a currency, or both.
class NormalRoulette : public Roulette {
 public:
  static void Describe(Kind<NormalRoulette>&) {}
  static bool HasFreePlays(const TableDataEventRoulette& slot); // any slot of the wheel
  void AskForState() const override;
  std::vector<Cost> PriceOf(int draws) const override;

 protected:
  std::shared_ptr<RequestPacket> Draw() const override;
  std::shared_ptr<RequestPacket> DrawRest(int draws) const override;

 private:
  std::uint32_t Group() const;
};

class NormalRoulette_ConsumeOnlyItemsType : public NormalRoulette {
 public:
  static void Describe(Kind<NormalRoulette_ConsumeOnlyItemsType>&) {}

 protected:
  std::shared_ptr<RequestPacket> Draw() const override;
};

// Wheel that pays back a part of what a draw costs. Each draw raises the step, and with it the price, for
// some minutes.
class SpecialRoulette : public Roulette {
 public:
  static void Describe(Kind<SpecialRoulette>&) {}
  void AskForState() const override;
  std::vector<Cost> PriceOf(int draws) const override;
  // If the player can't pay, Begin leads to the shop instead.
  std::string WhyNot(int) const override { return {}; }
  std::string GetConvertValue(int itemValue) const override;
  void Begin(int draws) override;

  int currentRouletteStep = 1;

 protected:
  std::shared_ptr<RequestPacket> Draw() const override;
};

// Request for a draw on a wheel with steps.
struct StepDraw : Request_Event_Roulette2_Play {
  explicit StepDraw(int step);
  int step;
};

// Handles the prizes that the server has sent. If their wheel is no longer visible, they are shown as text.
// `step` is the step of a wheel with steps, and 0 for all others. `isRest`: see `Roulette::Handle`.
void HandlePrizes(const std::vector<std::uint32_t>& rouletteIDs, int step = 0, bool isRest = false);
