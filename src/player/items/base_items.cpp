/*
 * Implements the parts of the item records that need more than their header.
 */
#include "player/items/base_items.h"

#include <charconv>

#include "protocol/items/item_records.h"

SecretBook::SecretBook(std::int64_t uniqueID, std::int32_t tableID)
    : BaseItem(static_cast<std::int32_t>(ProductType::SecretBook), tableID, 0), UniqueID(uniqueID) {}

BaseEquipItem BaseEquipItem::Copy() const {
  BaseEquipItem copy = *this;
  copy.belong = 0;
  return copy;
}

int BaseEquipItem::UseItemGemSlot() const {
  // An entry with ID 0 is an empty socket: gems 5, 0 and 7 count as 2.
  return static_cast<int>(std::ranges::count_if(Jewels, [](const VInfoInt& gem) { return gem.ID > 0; }));
}
