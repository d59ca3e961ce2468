#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/drawing/text_layout.h"
#include "engine/widgets/atlas_sprite.h"

// Collects flat shapes in the order in which they cover one another. A Renderer draws them; tests can look at
// what was collected.
class Canvas {
 public:
  struct Vertex {
    Vec4 position; // as OpenGL clips it
    Vec2 texture;
    std::uint32_t color; // multiplied by its alpha
  };
  struct Clip {
    Rect area; // in parts of the screen
    Vec2 softness; // of its edges, likewise
    bool operator==(const Clip&) const = default;
  };
  // Quads that are drawn at once.
  struct Batch {
    TexturePtr texture;
    std::optional<Clip> clip;
    bool hasDepth = false; // what stands before it covers it
    std::size_t quads = 0;
  };

  // What follows is seen through this camera, on that many pixels. With depth, solids of the scene cover it.
  void Look(const Mat4& viewProjection, Vec2 pixels, bool withDepth = false);

  // `place` puts the shapes into the world. A shape that glows adds its light to what is behind it.
  void Add(std::span<const Quad> quads, const TexturePtr& texture, const Mat4& place = Mat4(1),
           const Color& tint = {}, bool glows = false);
  void Add(const TextLayout& text, Vec2 anchor, const Mat4& place = Mat4(1), const Color& tint = {});

  // Until the clip is popped, only what lies in the area, and in those pushed before, is seen.
  void PushClip(const Rect& area, const Mat4& place = Mat4(1), Vec2 softness = {});
  void PopClip() { clips.pop_back(); }

  std::span<const Vertex> Vertices() const { return vertices; }
  std::span<const Batch> Batches() const { return batches; }
  void Clear();

 private:
  class Pen;
  void AddVertex(const Vec4& position, Vec2 texture, std::uint32_t color);
  Batch& BatchFor(const TexturePtr& texture);
  void Write(const TextLayout& text, const Pen& pen, const Mat4& transform, const Color& tint, float outline);

  Mat4 camera{1};
  Vec2 pixels{1, 1};
  bool hasDepth = false;
  std::vector<Clip> clips;
  std::vector<Vertex> vertices;
  std::vector<Batch> batches;
};
