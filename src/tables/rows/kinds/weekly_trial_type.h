#pragma once
#include "engine/base/enum_names.h"

// The kinds of weekly trials: their table's DayChallengeType.
NAMED_ENUM(E_WayOfAsceticismType, std::int32_t, Defence = 1, Annihilation)

// The two kinds alternate from day to day; 0 is Sunday, when both are open.
constexpr bool IsOpenOn(E_WayOfAsceticismType type, int weekDay) {
  return weekDay == 0 || (weekDay % 2 == 1) == (type == E_WayOfAsceticismType::Defence);
}
