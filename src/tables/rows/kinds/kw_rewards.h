#pragma once
#include <cstdint>

#include "tables/rows/kinds/wealth_type.h"

// The edition KW has no skill points. Rewards of skill points are stat points there.
constexpr std::int32_t RewardInKw(std::int32_t id) {
  return WealthType{id} == WealthType::SkillPoint ? static_cast<std::int32_t>(WealthType::StatPoint) : id;
}
