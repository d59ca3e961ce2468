#pragma once
#include "player/items/item_info.h"

// Returns the slot of a costume: 0 to 3 for head, armour, cloak and weapon. Costumes of other kinds get a
// slot that no hero has.
inline std::int32_t CostumeSlotOf(const CommonClass::ItemInfo& item) {
  return static_cast<std::int32_t>(item.item_kind) - static_cast<std::int32_t>(ItemKind::COSTUME_HEAD);
}
