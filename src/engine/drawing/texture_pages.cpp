/*
 * Copies pictures side by side onto shelves of the newest page, and returns where each one landed.
 * Earlier pages aren't filled any further.
 */
#include "engine/drawing/texture_pages.h"

#include <cstring>

namespace {

constexpr int pageSize = 1024;
// Pixels between neighbours, so that filtering at a picture's edge doesn't reach the next one.
constexpr int gap = 1;

} // namespace

void TexturePages::AddPage(int size) {
  pages.push_back(std::make_shared<Texture>(Bitmap(size, size)));
  pages.back()->shrinks = false;
  shelfX = shelfY = gap;
  shelfHeight = 0;
}

TexturePart TexturePages::Add(const Bitmap& picture) {
  const int width = picture.width + gap, height = picture.height + gap;
  if (!pages.empty() && shelfX + width > pages.back()->picture.width) {
    shelfX = gap;
    shelfY += shelfHeight;
    shelfHeight = 0;
  }
  if (pages.empty() || shelfY + height > pages.back()->picture.height) {
    // A large picture gets a page that holds it: 2000 by 300 pixels need a size of 2002.
    AddPage(std::max({pageSize, width + gap, height + gap}));
  }
  Texture& page = *pages.back();
  for (int row = 0; row < picture.height; ++row) {
    std::memcpy(page.picture.At(shelfX, shelfY + row), picture.At(0, row), std::size_t(picture.width) * 4);
  }
  page.changes.push_back({shelfY, shelfY + picture.height});
  // Pages are square, so one factor serves both directions.
  const float scale = 1.0f / static_cast<float>(page.picture.width);
  const Rect area{shelfX * scale, shelfY * scale, picture.width * scale, picture.height * scale};
  shelfX += width;
  shelfHeight = std::max(shelfHeight, height);
  return {pages.back(), area};
}
