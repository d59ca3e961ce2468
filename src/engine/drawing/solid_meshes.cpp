#include "engine/drawing/solid_meshes.h"

#include <glm/gtc/constants.hpp>
#include <span>

namespace {

struct Fineness {
  int sides; // sides of a circle
  int rows; // rows of a sphere, from pole to pole
};
constexpr Fineness finenessOf[] = {{32, 14}, {24, 12}, {20, 10}, {16, 8}, {12, 6}, {8, 4}, {5, 2}};

// Greatest distance in pixels between a curve and its straight sides.
constexpr float tolerance = 0.35f;

bool IsRound(Solid solid) {
  return solid != Solid::Box && solid != Solid::Roof && solid != Solid::Ground;
}

// Returns how far the corners are outside of the curve, as a fraction of the radius. The middles of the sides
// are equally far inside.
float OffCurve(int sides) {
  const float middle = std::cos(glm::pi<float>() / static_cast<float>(sides));
  return (1 - middle) / (1 + middle);
}

// Returns the distance of the corners from the middle, for a shape of width 1.
float CornerRadius(int sides) {
  return 0.5f * (1 + OffCurve(sides));
}

Vec3 OnCircle(int column, int sides) {
  const float angle = glm::two_pi<float>() * static_cast<float>(column) / static_cast<float>(sides);
  return {std::cos(angle), 0, std::sin(angle)};
}

} // namespace

SolidMeshes::SolidMeshes() {
  for (std::size_t fineness = 0; fineness < finenesses; ++fineness) {
    const auto [sides, rows] = finenessOf[fineness];
    const auto add = [&](Solid solid, auto build) {
      auto& sizes = parts[static_cast<std::size_t>(solid)];
      const std::size_t first = indices.size();
      if (fineness == 0 || IsRound(solid)) build();
      const bool isNew = indices.size() > first;
      sizes[fineness] = isNew ? Part{first, static_cast<int>(indices.size() - first)} : sizes[0];
    };
    add(Solid::Box, [&] { AddBox(); });
    add(Solid::Sphere, [&] { AddSphere(sides, rows, false); });
    add(Solid::Capsule, [&] { AddSphere(sides, rows, true); });
    add(Solid::Cylinder, [&] { AddRound(sides, CornerRadius(sides)); });
    add(Solid::Cone, [&] { AddRound(sides, 0); });
    add(Solid::Roof, [&] { AddRoof(); });
    add(Solid::Ground, [&] { AddGround(); });
  }
}

int SolidMeshes::FinenessOf(Solid solid, float radius) {
  if (!IsRound(solid)) return 0;
  int fineness = finenesses - 1;
  while (fineness > 0 && radius * OffCurve(finenessOf[fineness].sides) > tolerance) --fineness;
  return fineness;
}

// Connects rows of points that were just added. Each row has `columns` + 1 points.
void SolidMeshes::Skin(std::size_t first, int rows, int columns) {
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const auto corner =
          static_cast<std::uint32_t>(first + static_cast<std::size_t>(row * (columns + 1) + column));
      const std::uint32_t above = corner + static_cast<std::uint32_t>(columns) + 1;
      AddTriangle({corner, above, above + 1});
      AddTriangle({corner, above + 1, corner + 1});
    }
  }
}

// Adds a triangle whose corners are clockwise from outside. Omits triangles without an area.
void SolidMeshes::AddTriangle(std::array<std::uint32_t, 3> corners) {
  const auto place = [&](int corner) {
    const Vertex& vertex = vertices[corners[static_cast<std::size_t>(corner)]];
    return vertex.position + up * vertex.cap;
  };
  const Vec3 facing = glm::cross(place(1) - place(0), place(2) - place(0));
  constexpr float smallest = 1e-6f;
  if (glm::length(facing) < smallest) return;
  Vec3 outside(0);
  for (const std::uint32_t corner : corners) outside += vertices[corner].normal;
  if (glm::dot(facing, outside) < 0) std::swap(corners[1], corners[2]);
  indices.insert(indices.end(), corners.begin(), corners.end());
}

void SolidMeshes::AddSphere(int sides, int rows, bool isCapsule) {
  const std::size_t first = vertices.size();
  for (int row = 0; row <= rows + 1; ++row) {
    // Add the row at the equator twice, because a capsule is stretched between both rows.
    const bool isUpper = row > rows / 2;
    const float angle =
        glm::pi<float>() * (static_cast<float>(isUpper ? row - 1 : row) / static_cast<float>(rows) - 0.5f);
    for (int column = 0; column <= sides; ++column) {
      const Vec3 normal = OnCircle(column, sides) * std::cos(angle) + up * std::sin(angle);
      vertices.push_back({normal * CornerRadius(sides), normal, isCapsule ? (isUpper ? 1.0f : -1.0f) : 0});
    }
  }
  Skin(first, rows + 1, sides);
}

void SolidMeshes::AddFace(Vec3 normal, Vec3 across) {
  const std::size_t first = vertices.size();
  const Vec3 along = glm::cross(normal, across);
  for (const float y : {-0.5f, 0.5f}) {
    for (const float x : {-0.5f, 0.5f})
      vertices.push_back({normal * 0.5f + across * x + along * y, normal, 0});
  }
  Skin(first, 1, 1);
}

void SolidMeshes::AddBox() {
  for (const Vec3& axis : {right, up, forward}) {
    for (const float side : {-1.0f, 1.0f}) AddFace(axis * side, Vec3(axis.y, axis.z, axis.x));
  }
}

// Adds a round lid. Uses few large triangles instead of slices, which are slow to fill
// without a graphics card.
void SolidMeshes::AddLid(int sides, float y) {
  const std::size_t first = vertices.size();
  for (int column = 0; column < sides; ++column)
    vertices.push_back({OnCircle(column, sides) * CornerRadius(sides) + up * y, up * (y * 2), 0});
  FillArc(static_cast<std::uint32_t>(first), static_cast<std::uint32_t>(vertices.size() - 1));
}

// Fills the area between the corners `from` to `to` and the line that connects these two.
void SolidMeshes::FillArc(std::uint32_t from, std::uint32_t to) {
  if (to - from < 2) return;
  const std::uint32_t middle = (from + to) / 2;
  AddTriangle({from, middle, to});
  FillArc(from, middle);
  FillArc(middle, to);
}

// Adds a cylinder, or a cone if `topRadius` is 0.
void SolidMeshes::AddRound(int sides, float topRadius) {
  const std::size_t wall = vertices.size();
  for (const auto& [y, radius] : {std::pair(-0.5f, CornerRadius(sides)), std::pair(0.5f, topRadius)}) {
    for (int column = 0; column <= sides; ++column) {
      const Vec3 out = OnCircle(column, sides);
      vertices.push_back({out * radius + up * y, glm::normalize(out + up * (topRadius > 0 ? 0 : 0.5f)), 0});
    }
  }
  Skin(wall, 1, sides);
  AddLid(sides, -0.5f);
  if (topRadius > 0) AddLid(sides, 0.5f);
}

// Adds a box whose top is narrowed to a ridge.
void SolidMeshes::AddRoof() {
  const std::size_t first = vertices.size();
  AddBox();
  for (Vertex& vertex : std::span(vertices).subspan(first)) {
    if (vertex.position.y > 0) vertex.position.x = 0;
    if (vertex.normal.x != 0) vertex.normal = glm::normalize(vertex.normal + up * 0.5f);
  }
}

void SolidMeshes::AddGround() {
  AddFace(up, right);
  for (Vertex& vertex : std::span(vertices).last(4)) vertex.position.y = 0;
}
