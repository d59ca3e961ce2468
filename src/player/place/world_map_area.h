#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "protocol/field/travel.h"

struct TableDataBaseMap;
struct TableDataFieldArea;
struct TableDataSceneInfo;

// The areas of the fields: which one holds a point of a region, and with which scene and map. Null stands for
// none.
class WorldMap_Area {
 public:
  // Where the hero went last, as saved; -1 before that.
  static void SaveWorldMapSceneNumber(int index);
  static int LoadWorldMapSceneNumber();
  static void SaveWorldMapAreaIndex(int index);
  static void SaveWorldMapAreaIndex(std::int32_t regionCode, const Vec3& pos);
  static int LoadWorldMapAreaIndex();

  static const TableDataFieldArea* GetFieldAreaInfo(std::int32_t regionCode, const Vec3& pos);
  static const TableDataSceneInfo* GetFieldAreaSceneInfo(std::int32_t regionCode, const Vec3& pos);
  static const TableDataSceneInfo* GetFieldAreaSceneInfo(std::int32_t regionCode, std::string_view sceneName);
  static const TableDataBaseMap* GetFieldTableDataBaseMap(std::int32_t regionCode, const Vec3& pos);
  // That of its map, or else of its scene.
  static std::string GetFieldAreaName(std::int32_t regionCode, const Vec3& pos);

  // Goes to the scene that holds the message's position.
  static void RegionWarp(const Receive_RegionWarp& warp);
};
