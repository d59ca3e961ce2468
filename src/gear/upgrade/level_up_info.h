#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/kinds/value_info.h"

enum class ItemType : std::int32_t { ExperienceImprove = 1, StatusImprove, SkillImprove };

// Price of one level of an item.
struct LevelUpInfo {
  std::string id;
  std::int32_t goldCost = 0;
  std::vector<ValueInfo> itemValueInfo; // materials and their amounts
  ItemType type{};
};
