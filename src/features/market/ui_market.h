#pragma once
#include "engine/scene/component.h"
#include "player/items/item_kinds.h"

struct TableDataTradeCategory;

// The market between players.
// Not built yet.
class UI_Market : public Component {
 public:
  // An item that was touched, and in which popup it is to show.
  struct ItemInfoData {
    SharedItem ItemInfo;
    std::int32_t type = 0;
  };

  void MarketOpen(const TableDataTradeCategory*) {}
};
