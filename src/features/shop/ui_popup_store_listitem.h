#pragma once
#include <cstdint>
#include <string_view>

// A limited offer.
// Not built yet.
class UI_PopupStoreListitem {
 public:
  static constexpr std::string_view list_item_name = "PopupStore"; // begins the stored keys of their ends

  static bool IconActive() { return false; } // an offer runs
  static bool isBuyFinish(std::int32_t /*groupID*/) { return false; }
  static bool isSoldOut(std::int32_t /*shopID*/) { return false; }
};
