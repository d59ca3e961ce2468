#pragma once
#include <cstdint>
#include <list>
#include <unordered_map>

#include "player/items/shared_item.h"

// The items of one category, in the order in which they were added, with one item for each unique id.
// Finding, replacing and removing an item takes constant time. If an item's ids change, call `Put` again.
class ItemShelf {
 public:
  ItemShelf() = default;
  ItemShelf(ItemShelf&&) = default;
  ItemShelf& operator=(ItemShelf&&) = default;

  const std::list<SharedItem>& Items() const { return items; }
  SharedItem Find(std::int64_t uniqueId) const;
  const SharedItems& WithTableId(std::int32_t tableId) const;

  // Replaces the item with the same unique id, or appends a new one.
  void Put(const SharedItem& item);
  void Remove(std::int64_t uniqueId);

 private:
  struct Place {
    std::list<SharedItem>::iterator item;
    std::int32_t tableId; // table id under which `byTableId` holds the item
  };

  std::list<SharedItem> items;
  std::unordered_map<std::int64_t, Place> byUniqueId;
  std::unordered_map<std::int32_t, SharedItems> byTableId;
};
