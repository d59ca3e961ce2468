#pragma once
#include <cstdint>
#include <memory>

#include "protocol/items/item_records.h"

namespace CommonClass {
struct ItemInfo;
}

// The player's inventory.
class GameItem {
 public:
  // The range of an item's table id tells what it is.
  static ProductType GetItemType_ProductType(std::int32_t itemId);

  static std::shared_ptr<CommonClass::ItemInfo> GetInventoryItem(std::int64_t /*uniqueId*/) { return {}; }
  // What is worn on a part in one of the player's sets.
  static std::shared_ptr<CommonClass::ItemInfo> GetQuickEquipItemData(std::int32_t /*set*/,
                                                                      std::int32_t /*part*/) {
    return {};
  }
};
