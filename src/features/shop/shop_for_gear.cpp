// Opens the shop for items and skills.
#include "features/shop/go_shop.h"
#include "gear/gear_hooks.h"
#include "gear/item_use.h"
#include "tables/rows/kinds/item_kinds.h"

namespace {

const DefineHook visit(VisitShop, [] { CommonMethod::GoShop(); });

constexpr int goodsForTickets = 21; // a category that the shop's menu doesn't list

const ItemUse tickets({ItemKind::TICKET_SELECT_ITEM, ItemKind::TICKET_SELECT_ITEM_A, ItemKind::TICKET_WEALTH},
                      [](const TableDataMaterialItem&) { CommonMethod::GoShop(false, goodsForTickets); });

} // namespace
