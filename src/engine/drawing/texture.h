#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "engine/drawing/bitmap.h"
#include "engine/scene/assets.h"

// A picture that is drawn from. The graphics card gets it when it is first drawn, and again after changes.
class Texture : public Asset {
 public:
  explicit Texture(Bitmap picture) : picture(std::move(picture)) {}

  std::size_t MemorySize() const override { return picture.pixels.size(); }

  Bitmap picture;
  bool repeats = false; // beyond its edges, else the edge goes on
  bool shrinks = true; // is drawn much smaller than it is, at times

  // Which rows of the picture have changed, in the order of the changes.
  struct Rows {
    int first, end;
  };
  std::vector<Rows> changes;
};

using TexturePtr = std::shared_ptr<const Texture>;
