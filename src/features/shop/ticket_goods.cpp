// Tickets that buy goods of the player's choice.
#include "features/shop/go_shop.h"
#include "gear/item_use.h"
#include "tables/rows/kinds/item_kinds.h"

namespace {

constexpr int goodsForTickets = 21; // a category that the shop's menu doesn't list

const ItemUse tickets({ItemKind::TICKET_SELECT_ITEM, ItemKind::TICKET_SELECT_ITEM_A, ItemKind::TICKET_WEALTH},
                      [](const TableDataMaterialItem&) { CommonMethod::GoShop(false, goodsForTickets); });

} // namespace
