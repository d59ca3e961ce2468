#pragma once
#include <span>
#include <vector>

#include "engine/scene/kind.h"

class Label;
enum class WealthType : std::int32_t;

// Shows recent prices of tokens or red rubies. Replaces the description in the popup that buys them, as soon
// as the server has sent the prices.
class UI_MarketPrice : public Component {
 public:
  struct Day {
    std::uint64_t candleTime = 0; // seconds since 1970
    double unitPrice = 0;
  };

  static inline Ref<UI_MarketPrice> instance;

  static void Describe(Kind<UI_MarketPrice>& kind);
  void OnCreate() override { instance = *this; }

  // Requests the prices. Hides them for goods without a daily price.
  void Ask(std::int32_t product);
  WealthType Asked() const { return asked; }
  // The list starts with the earliest day.
  void SetPopupBuyItemMarketPriceUI(double today, std::span<const Day> days, bool isFerlInfo);

 private:
  WealthType asked{}; // currency of the last request, since a late answer may be about another one
  Ref<Label> unit, note, now;
  Ref<SceneObject> description;
  std::vector<Ref<SceneObject>> rows; // latest day first
};
