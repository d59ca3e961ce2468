#include "engine/drawing/solid_batches.h"

#include <algorithm>

#include "engine/drawing/quality.h"
#include "engine/drawing/solid_meshes.h"

namespace {

// Sizes from which a solid counts as large. There are few large solids, and they are behind
// or below the others.
constexpr float large = 3; // metres from the middle
constexpr float vast = 18;

// Returns the matrix of a block around the solid. The block has size 1 before the transformation. A
// capsule is 2 high.
Mat4 BlockAround(const SolidShape& shape) {
  Mat4 block = shape.place;
  if (shape.solid == Solid::Capsule) block[1] *= 2;
  return block;
}

bool IsVeiled(const SolidLook& look) {
  return look.veils[0].texture || look.veils[1].texture;
}

} // namespace

int SolidBatches::TexturesOf(const SolidLook& look) {
  if (!look.picture.texture && !IsVeiled(look)) return 0;
  const auto known = std::ranges::find_if(textured, [&look](const SolidLook* other) {
    return other->picture == look.picture && other->veils == look.veils;
  });
  const auto number = static_cast<int>(known - textured.begin());
  if (known == textured.end()) textured.push_back(&look);
  return number + 1;
}

void SolidBatches::Add(const SolidShape& shape, std::size_t number, const ViewVolume& view, float detail) {
  const SolidLook& look = shape.look;
  const Mat4 block = BlockAround(shape);
  const Vec3 middle(block[3]);
  const Vec3 half =
      Vec3(glm::length(Vec3(block[0])), glm::length(Vec3(block[1])), glm::length(Vec3(block[2]))) / 2.0f;
  const float radius = glm::length(half);
  if (look.color.a <= 0 || !view.Sees(middle, radius)) return;

  const bool isClear = look.color.a < 1 || IsVeiled(look);
  const bool dissolves = look.dissolved > 0;
  const bool isMirrored = glm::determinant(glm::mat3(block)) < 0;
  float pixels = std::max(half.x, half.z) * view.PixelsPerMetre(middle, radius);
  constexpr float prominent = 40; // radius in pixels from which a player would miss sides
  if (pixels < prominent) pixels *= detail;
  const SolidBatch::Kind kind{.isClear = isClear,
                              .isLarge = !isClear && radius > large,
                              .isVast = radius > vast,
                              .isGround = shape.solid == Solid::Ground,
                              .hasGrid = look.grid,
                              .dissolves = dissolves,
                              .showsInside = isClear || dissolves || isMirrored || view.StandsIn(block),
                              .textures = TexturesOf(look),
                              .solid = shape.solid,
                              .fineness = SolidMeshes::FinenessOf(shape.solid, pixels)};
  if (isClear && (clearRuns == 0 || kind != lastClear)) ++clearRuns;
  if (isClear) lastClear = kind;
  entries.push_back({isClear ? clearRuns : 0, kind, isClear ? 0 : radius, number});
}

// Returns the factor by which solids count as smaller when their level of detail is chosen. It is below 1
// only in a crowd without a graphics card.
float SolidBatches::DetailAmong(std::size_t solids) {
  constexpr float few = 1800, many = 2000, least = 0.4f;
  const auto count = static_cast<float>(solids);
  if (quality.hasGraphicsCard || count < few) return 1;
  // Keep the last factor while the number of solids changes by less than a tenth. Otherwise, sides would
  // flicker when somebody walks in and out of the view.
  crowdDetail = std::clamp(crowdDetail, std::max(few / count, least), std::clamp(many / count, least, 1.0f));
  return crowdDetail;
}

void SolidBatches::Arrange(std::span<const SolidShape> solids, const ViewVolume& view) {
  entries.clear();
  textured.clear();
  batches.clear();
  instances.clear();
  opaque = 0;
  clearRuns = 0;
  const float detail = DetailAmong(solids.size());
  for (std::size_t i = 0; i < solids.size(); ++i) Add(solids[i], i, view, detail);
  std::ranges::sort(entries);
  const Entry* last = nullptr;
  for (const Entry& entry : entries) {
    const auto& [solid, place, look] = solids[entry.number];
    if (!last || last->run != entry.run || last->kind != entry.kind) {
      batches.push_back({entry.kind, &look, instances.size(), 0});
      if (entry.run == 0) ++opaque;
    }
    ++batches.back().count;
    const Color& glow = look.glow;
    instances.push_back({place, look.color, {glow.r, glow.g, glow.b}, look.gray, look.dissolved});
    last = &entry;
  }
}
