/*
 * Finds what it costs to open one more slot on a piece of equipment. The first table row that fits
 * the kind of slot and the category of the piece holds a list of prices, indexed by the slots
 * already there.
 */
#include "practice/items/slot_prices.h"

#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {
namespace {

const Table<TableDataOptionSlot> openingPrices("Kestrix/OptionSlot");

} // namespace

std::optional<ItemAmount> PriceOfNext(SlotKind kind, const CSPACKET_EQUIPITEMINFO& piece, std::size_t count,
                                      bool isKw) {
  const std::int32_t category = equipmentTable.Row(piece.itemID).item_category;
  for (const auto* row : openingPrices->GetDatas()) {
    if (SlotKind{row->itemSlot_Type} != kind || row->itemSlot_Num != category) continue;
    // `count` serves as an index from zero: a piece with 2 slots pays entry 2, the price of its
    // third. It must be smaller than the length of the lists.
    if (isKw && kind == SlotKind::Gem)
      return ItemAmount(row->openItem_Types[count], static_cast<std::uint64_t>(row->openItem_Values[count]));
    return ItemAmount(row->openCost_Types[count], static_cast<std::uint64_t>(row->openCost_Values[count]));
  }
  return std::nullopt;
}

} // namespace practice
