#pragma once
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class Label;
class Sprite;

// Shows the price of a sale, the market's fee, and what the player gets.
class MarketProceeds : public Component {
 public:
  static void Describe(Kind<MarketProceeds>& kind);

  void Show(std::int64_t price, std::int64_t paid);
  void Close() { backEntry.Close(); }
  void ShowPaid();

 private:
  void Complete();

  Ref<Label> sellCost, commission, soldCost;
  std::vector<Ref<Sprite>> costTypeSprite;
  BackEntry backEntry;
};
