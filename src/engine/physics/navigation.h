#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/math.h"

// The mesh on which units can walk. It is built from the map's surfaces when it is first needed, and again
// when surfaces have appeared or disappeared.

// One bit for each area of the map.
using AreaMask = std::uint16_t;
inline constexpr AreaMask allAreas = 0xFFFF;

// Partial: the path ends at the nearest point to the destination.
enum class PathState { None, Partial, Complete };

struct NavigationPath {
  float Length() const;

  std::vector<Vec3> corners; // includes start and end
  PathState state = PathState::None;
};

// Returns an empty path if the start or the destination is more than a few metres away from the mesh.
NavigationPath FindPath(const Vec3& from, const Vec3& to, AreaMask areas = allAreas);
std::optional<Vec3> NearestOnMesh(const Vec3& point, float within, AreaMask areas = allAreas);

struct MeshHit {
  Vec3 point;
  Vec3 normal{0}; // direction away from the edge; 0 if the way is free
  bool blocked = false;
};
std::optional<MeshHit> NearestEdge(const Vec3& point, AreaMask areas = allAreas);
// Follows a straight line on the mesh up to the first edge. Returns `nullopt` if the start isn't on the mesh.
std::optional<MeshHit> CastRayOnMesh(const Vec3& from, const Vec3& to, AreaMask areas = allAreas);

// Returns `to`, or the last point before it if an edge is in the way. Returns `from` outside of the mesh.
Vec3 SlideOnMesh(const Vec3& from, const Vec3& to, AreaMask areas = allAreas);

// Position of a unit on the mesh. Storing it makes the unit's next step cheap.
struct MeshPlace {
  std::uint32_t polygon = 0;
  int mesh = 0;
};
// Makes a short step on the mesh. Slides along edges that are in the way. Returns `nullopt`
// outside of the mesh.
std::optional<Vec3> StepOnMesh(MeshPlace& place, const Vec3& from, const Vec3& to, AreaMask areas = allAreas);

// Call it when the map has changed. The mesh is built again when it is needed.
void ForgetNavigationMesh();
