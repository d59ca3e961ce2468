#pragma once
#include <string>

#include <fmt/format.h>

#include "engine/base/math.h"

// Formats a position for the log.
inline std::string PlaceText(const Vec3& place) {
  return fmt::format("({:.1f}, {:.1f}, {:.1f})", place.x, place.y, place.z);
}
