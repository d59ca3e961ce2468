#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "player/items/base_items.h"
#include "player/items/shared_item.h"

// An equipment item in a set.
struct QuickEquipInfo {
  std::int64_t unique_id = 0;
  std::int32_t table_id = 0;
};

// An item of a result screen.
struct ResultItemData {
  ResultItemData() = default;
  explicit ResultItemData(SharedItem item);

  std::int32_t itemType = -1; // a ProductType; the screen skips -1
  bool isView = false;
  SharedItem item_info;
};

// The boxes and beads that a hero has picked up in the field.
struct GachaInventoryInfo {
  GachaInventoryInfo() = default;
  GachaInventoryInfo(std::int32_t size, std::int64_t time, std::vector<std::uint32_t> boxes = {},
                     std::vector<std::uint8_t> beads = std::vector<std::uint8_t>(5));

  std::int32_t inventorySize = 0;
  std::int64_t preOpenTime = 0; // when the next box can be opened for free, in seconds since 1970
  std::vector<std::uint32_t> lstItem; // boxes that wait to be opened
  std::vector<std::uint8_t> lstBead; // grades; 0: the slot is empty
};
