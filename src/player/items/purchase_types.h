#pragma once
#include <string_view>

// What app stores call a product that is bought once, and one that renews itself. Not CommonClass::ItemInfo.
struct ItemInfo {
  static constexpr std::string_view inapp_type = "inapp";
  static constexpr std::string_view auto_type = "auto";
};
