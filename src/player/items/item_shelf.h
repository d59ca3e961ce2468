#pragma once
#include <cstdint>
#include <list>
#include <unordered_map>

#include "player/items/shared_item.h"

// The items of one category in the order in which they came, one for each unique id. Finding, replacing and
// removing one cost the same however many there are. An item whose ids change has to be put again.
class ItemShelf {
 public:
  ItemShelf() = default;
  ItemShelf(ItemShelf&&) = default;
  ItemShelf& operator=(ItemShelf&&) = default;

  const std::list<SharedItem>& Items() const { return items; }
  SharedItem Find(std::int64_t uniqueId) const;
  const SharedItems& WithTableId(std::int32_t tableId) const;

  // In the place of the item with its unique id, or else at the end.
  void Put(const SharedItem& item);
  void Remove(std::int64_t uniqueId);

 private:
  struct Place {
    std::list<SharedItem>::iterator item;
    std::int32_t tableId; // under which it is filed
  };

  std::list<SharedItem> items;
  std::unordered_map<std::int64_t, Place> byUniqueId;
  std::unordered_map<std::int32_t, SharedItems> byTableId;
};
