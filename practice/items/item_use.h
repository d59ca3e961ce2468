#pragma once
#include "practice/world/trade.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/kinds/item_kinds.h"

struct TableDataMaterialItem;

// Use of stacked items, such as scrolls, tickets, tonics and souls. Each kind of item is handled by one
// feature.
namespace practice {

struct ItemUse {
  WorldService& world;
  WorldClient& client;
  Place& place;
  const TableDataMaterialItem& item;
  int count; // number of items, which are removed if the use succeeds; set it to 1 if more have no effect

  std::vector<ItemAmount> goods{}; // items that the player gets for them
  std::vector<CSPACKET_QUESTSCROLLINFO> scrolls{}; // quests that have started; the usual answer contains them
  std::unique_ptr<ReceivePacket> answer{}; // replaces the usual answer
};

// Registers the function for some kinds of items. If it returns a refusal, the items stay in the bag.
struct UsableItem {
  using Use = std::optional<Refusal> (*)(ItemUse& use);

  UsableItem(std::initializer_list<ItemKind> kinds, Use use);
};

} // namespace practice
