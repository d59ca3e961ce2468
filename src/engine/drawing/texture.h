#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "engine/drawing/bitmap.h"
#include "engine/scene/assets.h"

// A picture for drawing. It is copied to the graphics card when it is first drawn, and again after changes.
class Texture : public Asset {
 public:
  explicit Texture(Bitmap picture) : picture(std::move(picture)) {}

  std::size_t MemorySize() const override { return picture.pixels.size(); }

  Bitmap picture;
  bool repeats = false; // repeats the picture beyond its edges; if false, the edge continues
  bool shrinks = true; // the picture may be drawn much smaller than its size

  // Rows of the picture that have changed, in the order of the changes.
  struct Rows {
    int first, end;
  };
  std::vector<Rows> changes;
};

using TexturePtr = std::shared_ptr<const Texture>;
