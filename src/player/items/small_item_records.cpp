/*
 * Fills the small records for result screens and for boxes and beads from the values passed in.
 */
#include "player/items/small_item_records.h"

#include "player/items/item_info.h"

ResultItemData::ResultItemData(SharedItem item) : item_info(std::move(item)) {
  // Reads the member, because `item` has been moved from. Without an item, the type stays -1.
  if (item_info) itemType = static_cast<std::int32_t>(item_info->GetProductType());
}

GachaInventoryInfo::GachaInventoryInfo(std::int32_t size, std::int64_t time, std::vector<std::uint32_t> boxes,
                                       std::vector<std::uint8_t> beads)
    : inventorySize(size), preOpenTime(time), lstItem(std::move(boxes)), lstBead(std::move(beads)) {}
