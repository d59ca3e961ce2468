/*
 * Changes the quick slots and announces it. Put and Clear notify even if nothing differs, TakeOut
 * only if the item was there.
 */
#include "player/account/quick_slots.h"

#include <algorithm>

#include "player/changes.h"

bool QuickSlots::Holds(std::int32_t item) const {
  // 0 marks an empty slot, so it must not be found as an item.
  return item != 0 && std::ranges::count(items, static_cast<std::uint32_t>(item)) > 0;
}

void QuickSlots::Put(std::uint32_t slot, std::uint32_t item) {
  // A slot of 4 or more is ignored.
  if (slot < count) items[slot] = item;
  NotifyChanged(Change::QuickSlots);
}

void QuickSlots::TakeOut(std::uint32_t item) {
  if (!Holds(static_cast<std::int32_t>(item))) return;
  std::ranges::replace(items, item, 0u);
  NotifyChanged(Change::QuickSlots);
}

void QuickSlots::Clear() {
  items = {};
  NotifyChanged(Change::QuickSlots);
}
