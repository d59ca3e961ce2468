#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/math.h"

// The mesh on which units can walk. It is made of the map's surfaces when it is first asked for, and made
// anew when some of them have come or gone.

// A bit for each area of the map.
using AreaMask = std::uint16_t;
inline constexpr AreaMask allAreas = 0xFFFF;

// Partial: it ends where the destination is nearest.
enum class PathState { None, Partial, Complete };

struct NavigationPath {
  float Length() const;

  std::vector<Vec3> corners; // with the start and the end
  PathState state = PathState::None;
};

// None when the start or the destination is more than a few metres off the mesh.
NavigationPath FindPath(const Vec3& from, const Vec3& to, AreaMask areas = allAreas);
std::optional<Vec3> NearestOnMesh(const Vec3& point, float within, AreaMask areas = allAreas);

struct MeshHit {
  Vec3 point;
  Vec3 normal{0}; // away from the edge; none when the way is free
  bool blocked = false;
};
std::optional<MeshHit> NearestEdge(const Vec3& point, AreaMask areas = allAreas);
// Straight over the mesh, up to the first edge. None when the start is off the mesh.
std::optional<MeshHit> CastRayOnMesh(const Vec3& from, const Vec3& to, AreaMask areas = allAreas);

// Where somebody walks: makes the next step cheap.
struct MeshPlace {
  std::uint32_t polygon = 0;
  int mesh = 0;
};
// A short step over the mesh, along its edges where they are in the way. None off the mesh.
std::optional<Vec3> StepOnMesh(MeshPlace& place, const Vec3& from, const Vec3& to, AreaMask areas = allAreas);

// The map has changed: the mesh is made anew when it is needed.
void ForgetNavigationMesh();
