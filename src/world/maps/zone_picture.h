#pragma once
#include "tables/rows/field_tables.h"

// Width and height of a zone's picture in pixels. North is at the top.
inline constexpr int zonePictureSize = 512;

// Returns the position on the picture, from its top left corner. `y` grows upwards.
inline Vec2 PlaceOnZonePicture(const TableDataFieldArea& area, const Vec3& position) {
  const Vec3 min = area.minPos + area.minOffSet, max = area.maxPos + area.maxOffSet;
  if (max.x == min.x || max.z == min.z) return Vec2(0);
  return Vec2((position.x - min.x) / (max.x - min.x), (position.z - max.z) / (max.z - min.z)) *
         float{zonePictureSize};
}
