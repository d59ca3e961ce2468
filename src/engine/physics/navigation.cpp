/*
 * Answers questions about the walkable ground with Detour: paths, nearest points, edges and steps.
 * The lookups share one mesh, which Query builds when it is first needed and again after
 * ForgetNavigationMesh. They first find the polygon near the given point, then let Detour search
 * from there, limited to the wanted areas. Without a mesh or ground nearby, the result is empty,
 * except that SlideOnMesh returns its start.
 */
#include "engine/physics/navigation.h"

#include <recastnavigation/DetourNavMeshQuery.h>

#include <array>

#include "engine/physics/navigation_mesh.h"

namespace {

// Distance from the mesh at which a unit still counts as standing on it. Also for the start
// and end of a path.
constexpr Vec3 offMesh{1.5f, 4, 1.5f};
constexpr int mostPolygons = 512, mostCorners = 256, mostNodes = 4096;

struct Navigation {
  Owned<dtNavMesh, dtFreeNavMesh> mesh;
  // Declared after the mesh, so that it is destroyed first: it points into the mesh.
  Owned<dtNavMeshQuery, dtFreeNavMeshQuery> query;
  int number = 0; // number of the present mesh; grows with each new one
  bool fresh = false;
};

Navigation& TheNavigation() {
  static Navigation navigation;
  return navigation;
}

// Returns null if there is no ground to walk on.
const dtNavMeshQuery* Query() {
  Navigation& navigation = TheNavigation();
  if (navigation.fresh) return navigation.query.get();
  // Set before building, so that a map without ground isn't built again on every call. Until the
  // mesh is forgotten, the null query is returned.
  navigation.fresh = true;
  ++navigation.number;
  // The query refers to the old mesh, so it has to go before that is replaced.
  navigation.query.reset();
  navigation.mesh = BuildNavigationMesh();
  if (!navigation.mesh) return nullptr;
  navigation.query.reset(dtAllocNavMeshQuery());
  navigation.query->init(navigation.mesh.get(), mostNodes);
  return navigation.query.get();
}

dtQueryFilter Filter(AreaMask areas) {
  dtQueryFilter filter;
  // A polygon passes if its flags share at least one bit with `areas`.
  filter.setIncludeFlags(areas);
  return filter;
}

struct OnMesh {
  dtPolyRef polygon = 0;
  Vec3 point{0};
};

std::optional<OnMesh> Find(const dtNavMeshQuery& query, const Vec3& point, const Vec3& within,
                           const dtQueryFilter& filter) {
  OnMesh found;
  // `within` reaches to both sides of the point, so offMesh allows 4 up and 4 down. Detour leaves
  // the polygon at 0 if it finds none.
  query.findNearestPoly(&point.x, &within.x, &filter, &found.polygon, &found.point.x);
  return found.polygon != 0 ? std::optional(found) : std::nullopt;
}

// Follows a straight line on the mesh. `blocked` in the result is true if an edge is in the way. Stores the
// last polygon in `last`.
MeshHit Cast(const dtNavMeshQuery& query, const OnMesh& from, const Vec3& to, const dtQueryFilter& filter,
             dtPolyRef& last) {
  std::array<dtPolyRef, mostPolygons> passed;
  dtRaycastHit hit{};
  hit.path = passed.data();
  hit.maxPath = mostPolygons;
  query.raycast(from.polygon, &from.point.x, &to.x, &filter, 0, &hit);
  last = hit.pathCount > 0 ? passed[static_cast<std::size_t>(hit.pathCount) - 1] : from.polygon;
  MeshHit result;
  // Detour sets `t` to a huge number if the line reaches its end. Otherwise it is the part of the
  // way that is free: from x 2 to x 10, 0.25 stops at x 4.
  result.blocked = hit.t < 1;
  result.point = result.blocked ? from.point + (to - from.point) * hit.t : to;
  if (result.blocked) result.normal = {hit.hitNormal[0], hit.hitNormal[1], hit.hitNormal[2]};
  // The ray ignores heights, so the height comes from the polygon where it ended.
  query.getPolyHeight(last, &result.point.x, &result.point.y);
  return result;
}

} // namespace

void ForgetNavigationMesh() {
  // Only marks the mesh, so that many surfaces can change at once and the next lookup builds it a
  // single time.
  TheNavigation().fresh = false;
}

float NavigationPath::Length() const {
  float length = 0;
  for (std::size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
  return length;
}

NavigationPath FindPath(const Vec3& from, const Vec3& to, AreaMask areas) {
  const dtNavMeshQuery* query = Query();
  const dtQueryFilter filter = Filter(areas);
  const auto start = query ? Find(*query, from, offMesh, filter) : std::nullopt;
  const auto end = start ? Find(*query, to, offMesh, filter) : std::nullopt;
  if (!end) return {};
  // Try the straight line first, because it is fast and usually free.
  dtPolyRef last = 0;
  // The polygon is compared too, because the ray ignores heights and could end on a floor above or
  // below the goal.
  if (!Cast(*query, *start, end->point, filter, last).blocked && last == end->polygon) {
    return {{start->point, end->point}, PathState::Complete};
  }

  std::array<dtPolyRef, mostPolygons> polygons;
  int count = 0;
  query->findPath(start->polygon, end->polygon, &start->point.x, &end->point.x, &filter, polygons.data(),
                  &count, mostPolygons);
  if (count == 0) return {};
  const dtPolyRef reached = polygons[static_cast<std::size_t>(count) - 1];
  Vec3 goal = end->point;
  // If the goal can't be reached, Detour's path ends at the polygon nearest to it. The path then
  // leads to the point there that is closest to the goal.
  if (reached != end->polygon) query->closestPointOnPoly(reached, &end->point.x, &goal.x, nullptr);
  NavigationPath path{std::vector<Vec3>(mostCorners),
                      reached == end->polygon ? PathState::Complete : PathState::Partial};
  int corners = 0;
  query->findStraightPath(&start->point.x, &goal.x, polygons.data(), count, &path.corners[0].x, nullptr,
                          nullptr, &corners, mostCorners);
  // The list was made as long as possible for Detour to write into; now the unused corners go.
  path.corners.resize(static_cast<std::size_t>(corners));
  return path;
}

std::optional<Vec3> NearestOnMesh(const Vec3& point, float within, AreaMask areas) {
  const dtNavMeshQuery* query = Query();
  const auto found = query ? Find(*query, point, Vec3(within), Filter(areas)) : std::nullopt;
  // Detour searches a box, whose corners are farther away than `within`: for 1, a point at (1, 1,
  // 1) from the center is 1.73 away and doesn't count.
  return found && glm::distance(found->point, point) <= within ? std::optional(found->point) : std::nullopt;
}

std::optional<MeshHit> NearestEdge(const Vec3& point, AreaMask areas) {
  constexpr float farthest = 1000;
  const dtNavMeshQuery* query = Query();
  const dtQueryFilter filter = Filter(areas);
  const auto start = query ? Find(*query, point, offMesh, filter) : std::nullopt;
  if (!start) return std::nullopt;
  MeshHit edge;
  edge.blocked = true;
  float distance = farthest;
  query->findDistanceToWall(start->polygon, &start->point.x, farthest, &filter, &distance, &edge.point.x,
                            &edge.normal.x);
  // An unchanged distance means that no edge was found in this range.
  return distance < farthest ? std::optional(edge) : std::nullopt;
}

std::optional<MeshHit> CastRayOnMesh(const Vec3& from, const Vec3& to, AreaMask areas) {
  const dtNavMeshQuery* query = Query();
  const dtQueryFilter filter = Filter(areas);
  const auto start = query ? Find(*query, from, offMesh, filter) : std::nullopt;
  dtPolyRef last = 0;
  return start ? std::optional(Cast(*query, *start, to, filter, last)) : std::nullopt;
}

Vec3 SlideOnMesh(const Vec3& from, const Vec3& to, AreaMask areas) {
  const auto edge = CastRayOnMesh(from, to, areas);
  if (!edge) return from;
  // A free way returns `to` as given, with its own height and not that of the mesh.
  return edge->blocked ? edge->point : to;
}

std::optional<Vec3> StepOnMesh(MeshPlace& place, const Vec3& from, const Vec3& to, AreaMask areas) {
  const dtNavMeshQuery* query = Query();
  const dtQueryFilter filter = Filter(areas);
  // Read after Query, which may have built a new mesh and raised the number.
  const int number = TheNavigation().number;
  if (!query) return std::nullopt;
  // A polygon is only valid in the mesh it came from. While the number matches, the search for the
  // start can be skipped, and `from` must still be near the stored polygon.
  if (place.polygon == 0 || place.mesh != number) {
    const auto found = Find(*query, from, offMesh, filter);
    if (!found) return std::nullopt;
    place = {found->polygon, number};
  }
  std::array<dtPolyRef, 16> passed;
  int count = 0;
  Vec3 reached = from;
  // Slides along edges instead of stopping at them. It doesn't adjust the height, so getPolyHeight
  // follows, on the polygon where the step ended.
  query->moveAlongSurface(place.polygon, &from.x, &to.x, &filter, &reached.x, passed.data(), &count,
                          static_cast<int>(passed.size()));
  if (count > 0) place.polygon = passed[static_cast<std::size_t>(count) - 1];
  query->getPolyHeight(place.polygon, &reached.x, &reached.y);
  return reached;
}
