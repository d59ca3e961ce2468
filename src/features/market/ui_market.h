#pragma once
#include "engine/scene/component.h"

struct TableDataTradeCategory;

// The market between players.
// Not built yet.
class UI_Market : public Component {
 public:
  void MarketOpen(const TableDataTradeCategory*) {}
};
