#pragma once
#include <memory>
#include <vector>

#include "engine/base/rect.h"
#include "engine/drawing/texture.h"

// A part of a texture, in fractions from 0 to 1. y grows downward, like the rows of a picture.
struct TexturePart {
  TexturePtr texture;
  Rect area{0, 0, 1, 1};
};

// Packs many small pictures into few textures, so that they can be drawn in one call.
class TexturePages {
 public:
  TexturePart Add(const Bitmap& picture);
  // Starts with empty textures. Parts that are still in use stay valid.
  void Clear() { pages.clear(); }
  std::size_t Size() const { return pages.size(); }

 private:
  void AddPage(int size);

  std::vector<std::shared_ptr<Texture>> pages;
  // Position for the next picture. Pictures are placed side by side on shelves, which are as high as
  // their highest picture.
  int shelfX = 0, shelfY = 0, shelfHeight = 0;
};
