#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/math.h"
#include "protocol/field/travel.h"

struct TableDataSceneInfo;

// The areas of the fields.
class WorldMap_Area {
 public:
  // The scene that holds a point of the region, or the one of that name; null when there is none.
  static const TableDataSceneInfo* GetFieldAreaSceneInfo(std::int32_t regionCode, const Vec3& pos);
  static const TableDataSceneInfo* GetFieldAreaSceneInfo(std::int32_t regionCode, std::string_view sceneName);
  // Goes to the scene that holds the message's position.
  static void RegionWarp(const Receive_RegionWarp& /*warp*/) {}
};
