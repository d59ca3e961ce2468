#pragma once
#include <span>
#include <vector>

#include "engine/scene/kind.h"

class Label;
enum class WealthType : std::int32_t;

// What tokens, or red rubies, have cost of late. It is shown in place of a description before some are
// bought, as soon as the server has told.
class UI_MarketPrice : public Component {
 public:
  struct Day {
    std::uint64_t candleTime = 0; // seconds since 1970
    double unitPrice = 0;
  };

  static inline Ref<UI_MarketPrice> instance;

  static void Describe(Kind<UI_MarketPrice>& kind);
  void OnCreate() override { instance = *this; }

  // For goods whose price changes from day to day; others have none to show.
  void Ask(std::int32_t product);
  WealthType Asked() const { return asked; }
  // The earliest day first.
  void SetPopupBuyItemMarketPriceUI(double today, std::span<const Day> days, bool isFerlInfo);

 private:
  WealthType asked{}; // a late answer may be about other goods
  Ref<Label> unit, note, now;
  Ref<SceneObject> description;
  std::vector<Ref<SceneObject>> rows; // the latest day first
};
