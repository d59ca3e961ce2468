/*
 * Turns the enabled surfaces that are marked for navigation into a Detour mesh with a single tile.
 * `ShapeOfMap` collects triangles, areas, bounds and upright boxes, `MakePolygons` runs Recast on
 * them, and `BuildNavigationMesh` packs the polygons for Detour. At the end, `Settle` corrects the
 * heights with rays against the same surfaces in the physics world. A stage that fails or has
 * nothing to work on ends the build with null.
 */
#include "engine/physics/navigation_mesh.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <array>
#include <limits>

#include "engine/base/log.h"
#include "engine/physics/physics_world.h"
#include "engine/scene/scene.h"

namespace {

// Size of the units that walk on the mesh, in metres.
constexpr float walkerHeight = 1.8f, walkerRadius = 0.3f, walkerClimb = 0.4f, steepest = 45;
constexpr float finestCell = 0.2f, cellHeight = 0.1f;
// Greatest number of cells along one side. Larger maps get larger cells, so that they don't take longer.
constexpr float mostCells = 600;

// An upright box. Nobody can walk inside it.
struct Block {
  std::array<Vec3, 4> base;
  float top;
};

struct MapShape {
  std::vector<Vec3> corners; // three for each triangle
  std::vector<unsigned char> areas; // one for each triangle
  std::vector<Block> blocks;
  Vec3 low{std::numeric_limits<float>::max()}, high{std::numeric_limits<float>::lowest()};
};

// Accepts only surfaces without points of their own whose up axis is within about 2.6 degrees of
// the vertical, because the blocked volume gets an upright outline.
std::optional<Block> BlockOf(const MapSurface& surface) {
  constexpr float upright = 0.999f;
  if (!surface.points.empty() || surface.size.y <= 0 || surface.Object().Up().y < upright)
    return std::nullopt;
  const auto corner = [&surface](float x, float y, float z) {
    return surface.Object().ToWorld(surface.center + surface.size * Vec3(x, y, z) / 2.0f);
  };
  return Block{{corner(-1, -1, -1), corner(1, -1, -1), corner(1, -1, 1), corner(-1, -1, 1)},
               corner(0, 1, 0).y};
}

MapShape ShapeOfMap() {
  MapShape shape;
  const float flattest = std::cos(glm::radians(steepest));
  for (const Ref<MapSurface>& surface : FindAllInScene<MapSurface>()) {
    if (!surface->navigation || !surface->Enabled()) continue;
    const std::vector<Vec3> triangles = surface->Triangles();
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
      const Vec3 normal = glm::cross(triangles[i + 1] - triangles[i], triangles[i + 2] - triangles[i]);
      // `abs` makes the winding irrelevant. Multiplying by the length instead of dividing by it
      // avoids 0 / 0 for triangles without an area.
      const bool isFlat = std::abs(normal.y) >= flattest * glm::length(normal);
      const bool isWalkable = isFlat && surface->area >= 0;
      // Areas are stored one higher, because 0 means "not walkable" to Recast: 0 becomes 1, 15
      // becomes 16, and 16 wraps to 1. Triangles that aren't walkable stay in the list, because
      // they are still obstacles.
      shape.areas.push_back(isWalkable ? static_cast<unsigned char>((surface->area & 15) + 1) : RC_NULL_AREA);
    }
    for (const Vec3& corner : triangles) {
      shape.corners.push_back(corner);
      shape.low = glm::min(shape.low, corner);
      shape.high = glm::max(shape.high, corner);
    }
    if (const auto block = BlockOf(*surface)) shape.blocks.push_back(*block);
  }
  return shape;
}

struct PolygonMesh {
  Owned<rcPolyMesh, rcFreePolyMesh> polygons;
  Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> heights;
};

int Cells(float length, float cell) {
  return static_cast<int>(std::ceil(length / cell));
}

// Calls the library's functions in the usual order. They turn surfaces into columns of cells, walkable cells
// into regions, and the regions' outlines into polygons.
std::optional<PolygonMesh> MakePolygons(const MapShape& shape) {
  rcContext context(false);
  const Vec3 size = shape.high - shape.low;
  // Maps of up to 120 m keep cells of 0.2 m. A map of 300 m gets 300 / 600 = 0.5 m.
  const float cell = std::max(finestCell, std::max(size.x, size.z) / mostCells);
  const int height = Cells(walkerHeight, cellHeight), climb = static_cast<int>(walkerClimb / cellHeight);

  const Owned<rcHeightfield, rcFreeHeightField> columns(rcAllocHeightfield());
  const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
  const auto triangles = static_cast<int>(shape.areas.size());
  if (!rcCreateHeightfield(&context, *columns, Cells(size.x, cell), Cells(size.z, cell), &shape.low.x,
                           &shape.high.x, cell, cellHeight) ||
      !rcRasterizeTriangles(&context, &shape.corners[0].x, shape.areas.data(), triangles, *columns, climb)) {
    return std::nullopt;
  }
  // The order matters: the first filter makes low steps walkable again, and would undo part of the
  // ledge filter if it came later. All three must run before the compact field takes over the
  // walkable marks.
  rcFilterLowHangingWalkableObstacles(&context, climb, *columns);
  rcFilterLedgeSpans(&context, height, climb, *columns);
  rcFilterWalkableLowHeightSpans(&context, height, *columns);
  if (!rcBuildCompactHeightfield(&context, height, climb, *columns, *open)) return std::nullopt;
  // Triangles are only a shell, so ground inside a box would count as walkable. The range ends two
  // cells below the top to keep the top walkable: a box from 0 to 2 m is blocked from -0.1 to 1.8
  // m. Blocking comes before the erosion, which then leaves room around the box, too.
  for (const Block& block : shape.blocks) {
    rcMarkConvexPolyArea(&context, &block.base[0].x, 4, block.base[0].y - cellHeight,
                         block.top - 2 * cellHeight, RC_NULL_AREA, *open);
  }

  constexpr int smallestRegion = 8, mergedRegion = 20;
  constexpr float simplification = 1.3f;
  const Owned<rcContourSet, rcFreeContourSet> outlines(rcAllocContourSet());
  PolygonMesh mesh{Owned<rcPolyMesh, rcFreePolyMesh>(rcAllocPolyMesh()),
                   Owned<rcPolyMeshDetail, rcFreePolyMeshDetail>(rcAllocPolyMeshDetail())};
  // Each step needs the results before it, so `&&` stops at the first failure. With cells of 0.2
  // m, the erosion takes 0.3 / 0.2 = 1.5, rounded up to 2 cells, off the edges.
  const bool isMade =
      rcErodeWalkableArea(&context, Cells(walkerRadius, cell), *open) &&
      // Use this method, because the faster ones leave long strips, which lead paths far around.
      rcBuildDistanceField(&context, *open) &&
      rcBuildRegions(&context, *open, 0, smallestRegion * smallestRegion, mergedRegion * mergedRegion) &&
      rcBuildContours(&context, *open, simplification, Cells(12, cell), *outlines) &&
      rcBuildPolyMesh(&context, *outlines, DT_VERTS_PER_POLYGON, *mesh.polygons) &&
      rcBuildPolyMeshDetail(&context, *mesh.polygons, *open, 6 * cell, cellHeight, *mesh.heights);
  return isMade && mesh.polygons->npolys > 0 ? std::optional(std::move(mesh)) : std::nullopt;
}

// Moves a corner to the height of the surface, because the cells have rounded the heights.
void Settle(float* corner) {
  constexpr float reach = 0.5f;
  const auto height = PhysicsWorld::Get().SurfaceHeight({corner[0], corner[1], corner[2]}, reach);
  if (height) corner[1] = *height;
}

} // namespace

Owned<dtNavMesh, dtFreeNavMesh> BuildNavigationMesh() {
  const MapShape shape = ShapeOfMap();
  if (shape.areas.empty()) return nullptr;
  const auto made = MakePolygons(shape);
  if (!made) return nullptr;
  rcPolyMesh& polygons = *made->polygons;
  const rcPolyMeshDetail& heights = *made->heights;
  for (int i = 0; i < polygons.npolys; ++i) {
    // Takes back the shift by one, so that Detour gets the area's own number, and sets the
    // matching bit of `AreaMask`. Area 3 was stored as 4, becomes 3 again, and gets the flag 1 <<
    // 3 = 8.
    polygons.flags[i] = static_cast<unsigned short>(1 << --polygons.areas[i]);
  }

  dtNavMeshCreateParams parameters{};
  parameters.verts = polygons.verts;
  parameters.vertCount = polygons.nverts;
  parameters.polys = polygons.polys;
  parameters.polyAreas = polygons.areas;
  parameters.polyFlags = polygons.flags;
  parameters.polyCount = polygons.npolys;
  parameters.nvp = polygons.nvp;
  parameters.detailMeshes = heights.meshes;
  parameters.detailVerts = heights.verts;
  parameters.detailVertsCount = heights.nverts;
  parameters.detailTris = heights.tris;
  parameters.detailTriCount = heights.ntris;
  parameters.walkableHeight = walkerHeight;
  parameters.walkableRadius = walkerRadius;
  parameters.walkableClimb = walkerClimb;
  std::copy_n(polygons.bmin, 3, parameters.bmin);
  std::copy_n(polygons.bmax, 3, parameters.bmax);
  parameters.cs = polygons.cs;
  parameters.ch = polygons.ch;
  parameters.buildBvTree = true;

  unsigned char* data = nullptr;
  int size = 0;
  Owned<dtNavMesh, dtFreeNavMesh> mesh(dtAllocNavMesh());
  if (!dtCreateNavMeshData(&parameters, &data, &size) ||
      dtStatusFailed(mesh->init(data, size, DT_TILE_FREE_DATA))) {
    LogError("the map is too large for a navigation mesh");
    return nullptr;
  }
  // `SurfaceHeight` tests surfaces where they were last placed, so they have to be brought up to
  // date before the corners settle.
  PhysicsWorld::Get().FollowAll(LayerMask::All());
  // Only the const `getTile` is public. The vertices can still be changed, because the tile holds
  // plain pointers to them.
  const dtMeshTile& tile = *std::as_const(*mesh).getTile(0);
  for (int i = 0; i < tile.header->vertCount; ++i) Settle(tile.verts + 3 * i);
  for (int i = 0; i < tile.header->detailVertCount; ++i) Settle(tile.detailVerts + 3 * i);
  return mesh;
}
