#pragma once
#include <span>
#include <vector>

#include "engine/drawing/scene_view.h"
#include "engine/drawing/view_volume.h"

// What one solid brings along into the call that draws all of its kind.
struct SolidInstance {
  glm::mat4x3 place;
  Color color;
  Vec3 glow;
  float gray, dissolved;
};

// Solids that are drawn in one call.
struct SolidBatch {
  // What they have in common.
  struct Kind {
    bool isClear = false; // can be seen through
    bool isLarge = false;
    bool isVast = false; // its corners are too far apart to tell what the light is like between them
    bool isGround = false, hasGrid = false, dissolves = false;
    bool showsInside = false;
    int textures = 0; // a number for each set of them; 0: none
    Solid solid = Solid::Box;
    int fineness = 0;
    auto operator<=>(const Kind&) const = default;
  };
  Kind kind;
  const SolidLook* look = nullptr; // of one of them, for the textures that all have
  std::size_t first = 0, count = 0; // instances
};

// Orders what a camera sees of a scene for few calls. The solids have to outlast them.
class SolidBatches {
 public:
  void Arrange(std::span<const SolidShape> solids, const ViewVolume& view);

  // Those that are solid, and those to be drawn over them in their order, because they can be seen through.
  std::span<const SolidBatch> Opaque() const { return std::span(batches).first(opaque); }
  std::span<const SolidBatch> Clear() const { return std::span(batches).subspan(opaque); }
  std::span<const SolidInstance> Instances() const { return instances; }

 private:
  struct Entry {
    int run; // of clear solids of one kind; 0 for what is solid
    SolidBatch::Kind kind;
    float radius; // the small ones first: they cover the others, which then needn't be painted there
    std::size_t number; // among the solids of the scene
    auto operator<=>(const Entry&) const = default;
  };
  void Add(const SolidShape& shape, std::size_t number, const ViewVolume& view);
  int TexturesOf(const SolidLook& look);

  std::vector<Entry> entries;
  std::vector<const SolidLook*> textured; // one of each set of textures
  std::vector<SolidBatch> batches;
  std::vector<SolidInstance> instances;
  std::size_t opaque = 0;
  int clearRuns = 0;
  SolidBatch::Kind lastClear;
};
