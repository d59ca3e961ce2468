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

// What a slot of a wheel has brought.
struct RoulettePrize {
  SharedItem Item() const;
  std::string Words() const;

  const TableDataEventRoulette* row = nullptr;
  int amount = 0;
};

// What differs between the wheels of the event board, and a series of draws on one. There is a request for
// each draw, and the next goes out once the last prize has been seen. Whatever becomes of a draw, `GoOn`
// follows, which alone goes on or ends.
class Roulette : public Component {
 public:
  static inline Ref<Roulette> instance; // of the wheel that is seen

  static void Describe(Kind<Roulette>&) {}
  void OnCreate() override { instance = *this; }
  void OnDisable() override; // tells what wasn't seen

  void SetRouletteInfoData(std::vector<const TableDataEventRoulette*> slots) { rows = std::move(slots); }
  virtual void AskForState() const = 0;
  virtual std::vector<Cost> PriceOf(int draws) const = 0;
  virtual std::string WhyNot(int draws) const; // the player can't draw so often; empty when he can
  virtual std::string GetConvertValue(int) const { return {}; } // instead of a slot's amount

  virtual void Begin(int draws);
  void Skip(); // shows the rest quickly, or all at once
  void Stop(); // after the draw under way
  bool IsDrawing() const { return asked > 0 || turnsTo; }
  bool IsQuick() const { return isQuick; }
  bool HasMore() const { return drawCount > 0; }

  // The server's. False for a prize of another wheel.
  bool Handle(const std::vector<RoulettePrize>& prizes);
  // The prize to which the wheel turns: it shows it, and then lets the series go on.
  const std::optional<RoulettePrize>& TurnsTo() const { return turnsTo; }
  void ShowPrize() { ++seen; }
  void EndTurn();

  bool isFree = false; // the next draw

 protected:
  virtual std::shared_ptr<RequestPacket> Draw() const = 0;
  virtual std::shared_ptr<RequestPacket> DrawRest(int) const { return nullptr; } // in one go, where it can be

  std::vector<const TableDataEventRoulette*> rows; // in the order of the slots

 private:
  void Ask(std::shared_ptr<RequestPacket> request);
  void GoOn();

  int drawCount = 0; // that are still to come
  int asked = 0; // requests without an answer
  std::vector<RoulettePrize> won;
  std::size_t seen = 0; // of those
  std::optional<RoulettePrize> turnsTo;
  bool isQuick = false;
};

// For tickets, a currency, or both.
class NormalRoulette : public Roulette {
 public:
  static void Describe(Kind<NormalRoulette>&) {}
  void AskForState() const override;
  std::vector<Cost> PriceOf(int draws) const override;

 protected:
  std::shared_ptr<RequestPacket> Draw() const override;
  std::shared_ptr<RequestPacket> DrawRest(int draws) const override;

 private:
  std::uint32_t Group() const;
  bool HasFreePlays() const;
};

class NormalRoulette_ConsumeOnlyItemsType : public NormalRoulette {
 public:
  static void Describe(Kind<NormalRoulette_ConsumeOnlyItemsType>&) {}

 protected:
  std::shared_ptr<RequestPacket> Draw() const override;
};

// It pays back a part of what a draw costs. Each draw raises the step, and with it the price, for some
// minutes.
class SpecialRoulette : public Roulette {
 public:
  static void Describe(Kind<SpecialRoulette>&) {}
  void AskForState() const override;
  std::vector<Cost> PriceOf(int draws) const override;
  std::string WhyNot(int) const override { return {}; } // it leads to the shop instead
  std::string GetConvertValue(int itemValue) const override;
  void Begin(int draws) override;

  int currentRouletteStep = 1;

 protected:
  std::shared_ptr<RequestPacket> Draw() const override;
};

// A draw on a wheel of steps.
struct StepDraw : Request_Event_Roulette2_Play {
  explicit StepDraw(int step);
  int step;
};

// What the server says was won. It is told in words where its wheel isn't seen any more. The step is that of
// a wheel of steps, and else 0.
void HandlePrizes(const std::vector<std::uint32_t>& rouletteIDs, int step = 0);
