#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/drawing/text_layout.h"
#include "engine/widgets/atlas_sprite.h"

// Collects flat shapes in the order in which they are drawn over each other. A Renderer draws them;
// tests can check them.
class Canvas {
 public:
  struct Vertex {
    Vec4 position; // in OpenGL's clip coordinates
    Vec2 texture;
    std::uint32_t color; // multiplied by its alpha
  };
  struct Clip {
    Rect area; // in fractions of the screen
    Vec2 softness; // width of the soft edges, in fractions of the screen
    bool operator==(const Clip&) const = default;
  };
  // Quads that are drawn in one call.
  struct Batch {
    TexturePtr texture;
    std::optional<Clip> clip;
    bool hasDepth = false; // solids in front of the quads hide them
    std::size_t quads = 0;
  };

  // Sets the camera for all further shapes, and the size of the picture in pixels. If `withDepth`, solids of
  // the scene hide shapes behind them.
  void Look(const Mat4& viewProjection, Vec2 pixels, bool withDepth = false);

  // `place` transforms the shapes to world coordinates. If `glows`, the shapes add their light to the
  // picture behind them.
  void Add(std::span<const Quad> quads, const TexturePtr& texture, const Mat4& place = Mat4(1),
           const Color& tint = {}, bool glows = false);
  void Add(const TextLayout& text, Vec2 anchor, const Mat4& place = Mat4(1), const Color& tint = {});

  // Until PopClip, only draws the parts of shapes inside this area and inside all areas pushed before.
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
