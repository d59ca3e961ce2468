#pragma once
#include <memory>
#include <vector>

#include "engine/base/rect.h"
#include "engine/drawing/texture.h"

// Part of a texture, from 0 to 1; y grows downwards, as the rows of a picture do.
struct TexturePart {
  TexturePtr texture;
  Rect area{0, 0, 1, 1};
};

// Packs many small pictures into few textures, so that they can be drawn together.
class TexturePages {
 public:
  TexturePart Add(const Bitmap& picture);
  // Starts anew: parts that were handed out stay good for as long as they are held.
  void Clear() { pages.clear(); }
  std::size_t Size() const { return pages.size(); }

 private:
  void AddPage(int size);

  std::vector<std::shared_ptr<Texture>> pages;
  // Pictures stand side by side on shelves as high as the highest of them.
  int shelfX = 0, shelfY = 0, shelfHeight = 0;
};
