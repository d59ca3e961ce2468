#include "core/global_util.h"
#include "core/helpers/ground.h"
#include "engine/physics/collider.h"
#include "engine/physics/navigation.h"
#include "tables/rows/field_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr float MAX_HEIGHT = 50; // heights from which the ground and the navigation mesh are searched
constexpr float MAX_HEIGHT_NAVMESH = 30;

bool IsWalkable(const RayHit& hit) {
  const auto* surface = dynamic_cast<const MapSurface*>(hit.collider.Get());
  return !surface || surface->area >= 0;
}

// Returns the ground below the point, searching from `height` down to -`height`. Skips roofs, ponds and other
// surfaces on which nobody can walk. Returns `otherwise` if there is no ground.
Vec3 GroundBelow(float x, float height, float z, const Vec3& otherwise) {
  constexpr float below = 0.01f; // a ray ignores the collider in which it starts
  const float lowest = -height;
  while (const auto hit = CastRayDown({x, height, z}, height - lowest)) {
    if (IsWalkable(*hit)) return {x, hit->point.y, z};
    height = hit->point.y - below;
  }
  return otherwise;
}

} // namespace

Vec3 GlobalUtil::GetWorldPosition(float x, float y, float z) {
  return GroundBelow(x, MAX_HEIGHT, z, {x, y, z});
}

Vec3 GlobalUtil::GetWorldPosition(float x, float z) {
  return GetWorldPosition(x, MAX_HEIGHT, z);
}

Vec3 GlobalUtil::GetWorldMapStartPosition(const Vec3& pos, const Vec3& startPosition, float height) {
  if (pos == Vec3(0)) return startPosition;
  return GroundBelow(pos.x, height, pos.z, {pos.x, height, pos.z});
}

Vec3 GlobalUtil::GetNavMeshPosition(float x, float z) {
  const float step = GetApplicationLoaded_SceneType() == E_SceneType::PRIVATELOBBY ? 1 : 2;
  float height = MAX_HEIGHT_NAVMESH;
  for (; height > -MAX_HEIGHT_NAVMESH; height -= step) {
    if (const auto edge = NearestEdge({x, height, z})) return {x, edge->point.y, z};
  }
  return {x, height + step, z};
}

bool GlobalUtil::IsSafeZone(std::int32_t regionCode, const Vec3& pos) {
  const auto& table = TableManager::instance->tableDataSafeZone;
  std::vector<const TableDataSafeZone*> zones;
  for (std::int32_t id = 1; id <= table.GetCount(); ++id) {
    const auto* zone = table.GetData(id);
    if (zone && zone->regionCode == regionCode) zones.push_back(zone);
  }
  return zones.empty() || IsSafeZone(zones, pos);
}

bool GlobalUtil::IsSafeZone(std::span<const TableDataSafeZone* const> zones, const Vec3& pos) {
  return std::ranges::any_of(zones, [&pos](const TableDataSafeZone* zone) {
    return zone->safeZoneType == SafeZoneType::CICLE ? IsSafeZone_Circle(*zone, pos)
                                                     : IsSafeZone_Polygon(*zone, pos);
  });
}

bool GlobalUtil::IsSafeZone_Circle(const TableDataSafeZone& zone, const Vec3& pos) {
  return glm::distance(zone.circle, {pos.x, pos.z}) <= zone.circleDistance;
}

// The point is inside if a line from it to the right crosses the outline an odd number of times.
bool GlobalUtil::IsSafeZone_Polygon(const TableDataSafeZone& zone, const Vec3& pos) {
  const auto& corners = zone.lstPoint;
  bool isInside = false;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
    if ((pos.z < from.y) == (pos.z < to.y)) continue;
    if (pos.x < (pos.z - from.y) * (to.x - from.x) / (to.y - from.y) + from.x) isInside = !isInside;
  }
  return isInside;
}
