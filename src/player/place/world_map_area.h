#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "protocol/field/travel.h"

struct TableDataBaseMap;
struct TableDataFieldArea;
struct TableDataSceneInfo;

// The areas of the fields. Finds the area at a point of a region, and the area's scene and map. Returns null
// if there is none.
class WorldMap_Area {
 public:
  // The hero's last destination. The functions return -1 if none was saved.
  static void SaveWorldMapSceneNumber(int index);
  static int LoadWorldMapSceneNumber();
  static void SaveWorldMapAreaIndex(int index);
  static void SaveWorldMapAreaIndex(std::int32_t regionCode, const Vec3& pos);
  static int LoadWorldMapAreaIndex();

  static const TableDataFieldArea* GetFieldAreaInfo(std::int32_t regionCode, const Vec3& pos);
  static const TableDataSceneInfo* GetFieldAreaSceneInfo(std::int32_t regionCode, const Vec3& pos);
  static const TableDataSceneInfo* GetFieldAreaSceneInfo(std::int32_t regionCode, std::string_view sceneName);
  static const TableDataBaseMap* GetFieldTableDataBaseMap(std::int32_t regionCode, const Vec3& pos);
  // Returns the name of the area's map, or else that of its scene.
  static std::string GetFieldAreaName(std::int32_t regionCode, const Vec3& pos);

  // Loads the scene that contains the message's position.
  static void RegionWarp(const Receive_RegionWarp& warp);
};
