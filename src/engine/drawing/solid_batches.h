#pragma once
#include <span>
#include <vector>

#include "engine/drawing/scene_view.h"
#include "engine/drawing/view_volume.h"

// Data of one solid for the draw call that it shares with others of its kind.
struct SolidInstance {
  glm::mat4x3 place;
  Color color;
  Vec3 glow;
  float gray, dissolved;
};

// Solids that are drawn in one call.
struct SolidBatch {
  // Properties that all solids of a batch share.
  struct Kind {
    bool isClear = false; // partly transparent
    bool isLarge = false;
    bool isVast = false; // too large to calculate the light only at its corners
    bool isGround = false, hasGrid = false, dissolves = false;
    bool showsInside = false;
    int textures = 0; // index of the set of textures that the solids use; 0: no textures
    Solid solid = Solid::Box;
    int fineness = 0;
    auto operator<=>(const Kind&) const = default;
  };
  Kind kind;
  const SolidLook* look = nullptr; // look of one of these solids, for the textures that they share
  std::size_t first = 0, count = 0; // index of the first instance, and how many there are
};

// Groups the visible solids of a scene so that few draw calls are needed. Uses pointers to the solids, which
// must exist as long as this object.
class SolidBatches {
 public:
  void Arrange(std::span<const SolidShape> solids, const ViewVolume& view);

  // Opaque solids, and transparent ones, which have to be drawn afterwards in this order.
  std::span<const SolidBatch> Opaque() const { return std::span(batches).first(opaque); }
  std::span<const SolidBatch> Clear() const { return std::span(batches).subspan(opaque); }
  std::span<const SolidInstance> Instances() const { return instances; }

 private:
  struct Entry {
    int run; // index of the group of transparent solids; 0 for opaque ones
    SolidBatch::Kind kind;
    float radius; // puts small solids first, so that the parts of larger ones behind them needn't be painted
    std::size_t number; // index in the scene's solids
    auto operator<=>(const Entry&) const = default;
  };
  void Add(const SolidShape& shape, std::size_t number, const ViewVolume& view, float detail);
  int TexturesOf(const SolidLook& look);
  float DetailAmong(std::size_t solids);

  std::vector<Entry> entries;
  std::vector<const SolidLook*> textured; // one look for each set of textures
  std::vector<SolidBatch> batches;
  std::vector<SolidInstance> instances;
  std::size_t opaque = 0;
  int clearRuns = 0;
  float crowdDetail = 1; // last result of DetailAmong for a crowd
  SolidBatch::Kind lastClear;
};
