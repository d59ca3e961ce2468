#include "player/items/base_items.h"

#include <charconv>

#include "protocol/items/item_records.h"

SecretBook::SecretBook(std::int64_t uniqueID, std::int32_t tableID)
    : BaseItem(static_cast<std::int32_t>(ProductType::SecretBook), tableID, 0), UniqueID(uniqueID) {}

RStatV::RStatV(const RStatInfo& stat) : Value(stat.value), Extra(stat.extra) {
  std::from_chars(stat.ID.data(), stat.ID.data() + stat.ID.size(), ID);
}

RStatInfo RStatV::ToRStatInfo() const {
  return {std::to_string(ID), Value, Extra};
}

BaseEquipItem BaseEquipItem::Copy() const {
  BaseEquipItem copy = *this;
  copy.belong = 0;
  return copy;
}

BaseEquipItem BaseEquipItem::Clone() const {
  BaseEquipItem clone = Copy();
  clone.enchant_level = 0;
  return clone;
}

int BaseEquipItem::UseItemGemSlot() const {
  return static_cast<int>(std::ranges::count_if(Jewels, [](const VInfoInt& gem) { return gem.ID > 0; }));
}
