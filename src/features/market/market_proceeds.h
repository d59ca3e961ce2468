#pragma once
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class Label;
class Sprite;

// What a sale has brought, and what of it the market has kept.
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
