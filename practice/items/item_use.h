#pragma once
#include "practice/world_service.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/kinds/item_kinds.h"

struct TableDataMaterialItem;

// Using up what lies in stacks: scrolls, tickets, tonics, souls. Each kind of item is known to one feature.
namespace practice {

struct ItemUse {
  WorldService& world;
  WorldGuest& guest;
  Place& place;
  const TableDataMaterialItem& item;
  int count; // held, and taken once the use has succeeded

  std::vector<CSPACKET_QUESTSCROLLINFO> scrolls{}; // the quests that began, for the usual answer
  std::unique_ptr<ReceivePacket> answer{}; // in place of the usual one
};

// The features of practice/ join by having one. To refuse leaves the items where they are.
struct UsableItem {
  using Use = std::optional<Refusal> (*)(ItemUse& use);

  UsableItem(std::initializer_list<ItemKind> kinds, Use use);
};

} // namespace practice
