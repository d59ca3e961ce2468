/*
 * Keeps a list and two indexes of the same items in step, so `Put` and `Remove` must update all
 * three. The index by unique id stores list iterators, which stay valid while other items come and
 * go.
 */
#include "player/items/item_shelf.h"

#include "player/items/item_info.h"

SharedItem ItemShelf::Find(std::int64_t uniqueId) const {
  const auto place = byUniqueId.find(uniqueId);
  return place == byUniqueId.end() ? nullptr : *place->second.item;
}

const SharedItems& ItemShelf::WithTableId(std::int32_t tableId) const {
  // Static, because the caller gets a reference that must outlive this call.
  static const SharedItems none;
  const auto alike = byTableId.find(tableId);
  return alike == byTableId.end() ? none : alike->second;
}

void ItemShelf::Put(const SharedItem& item) {
  const std::int32_t tableId = item->GetTableID();
  const auto [entry, added] = byUniqueId.try_emplace(item->GetUniqueID());
  Place& place = entry->second;
  SharedItems& alike = byTableId[tableId];
  if (added) {
    place.item = items.emplace(items.end());
  } else if (place.tableId != tableId) {
    // The item has moved to another table id. The old id comes from `place`, since the item itself
    // may already report the new one.
    std::erase(byTableId[place.tableId], *place.item);
  }
  // The search below needs the old pointer, so the list entry is overwritten only afterwards.
  if (added || place.tableId != tableId) {
    alike.push_back(item);
  } else {
    *std::ranges::find(alike, *place.item) = item;
  }
  *place.item = item;
  place.tableId = tableId;
}

void ItemShelf::Remove(std::int64_t uniqueId) {
  const auto entry = byUniqueId.find(uniqueId);
  if (entry == byUniqueId.end()) return;
  const Place& place = entry->second;
  // `place` is part of the map entry, so that entry must be erased last.
  std::erase(byTableId[place.tableId], *place.item);
  items.erase(place.item);
  byUniqueId.erase(entry);
}
