#pragma once
#include <array>
#include <vector>

#include "engine/drawing/scene_view.h"

// The triangles of all solids. Round solids have several levels of detail, because small ones on the screen
// need few triangles.
class SolidMeshes {
 public:
  struct Vertex {
    Vec3 position, normal;
    float cap; // 1 for the upper cap of a capsule, -1 for the lower one, otherwise 0
  };
  struct Part {
    std::size_t first = 0; // position in `Indices()`
    int count = 0;
  };

  SolidMeshes();
  // Returns the level of detail for a solid whose curves have a radius of that many pixels. 0
  // is the finest one.
  static int FinenessOf(Solid solid, float radius);
  const Part& PartOf(Solid solid, int fineness) const {
    return parts[static_cast<std::size_t>(solid)][static_cast<std::size_t>(fineness)];
  }
  const std::vector<Vertex>& Vertices() const { return vertices; }
  const std::vector<std::uint32_t>& Indices() const { return indices; }

 private:
  static constexpr std::size_t finenesses = 7;

  void AddSphere(int sides, int rows, bool isCapsule);
  void AddFace(Vec3 normal, Vec3 across);
  void AddBox();
  void AddLid(int sides, float y);
  void FillArc(std::uint32_t from, std::uint32_t to);
  void AddRound(int sides, float topRadius);
  void AddRoof();
  void AddGround();
  void Skin(std::size_t first, int rows, int columns);
  void AddTriangle(std::array<std::uint32_t, 3> corners);

  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::array<std::array<Part, finenesses>, 7> parts; // by solid and level of detail
};
