/*
 * Moves pictures between files or memory and the plain RGBA rows of a Bitmap, through SDL
 * surfaces. Both ways of reading end in one decoder, which copies the pixels out; both ways of
 * writing lend the pixels to a surface for the length of the call. Owners release surfaces and
 * streams on every return.
 */
#include "engine/drawing/bitmap.h"

#include <SDL_image.h>
#include <cstring>
#include <memory>

#include "engine/base/log.h"

namespace {

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

struct CloseStream {
  void operator()(SDL_RWops* stream) const { SDL_RWclose(stream); }
};
using Stream = std::unique_ptr<SDL_RWops, CloseStream>;

// Returns an SDL surface that uses the pixels of `picture` without copying them.
Surface View(const Bitmap& picture) {
  // The surface only borrows the pixels, so the picture must outlive it and keep its size.
  return Surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(picture.pixels.data()),
                                                    picture.width, picture.height, 32, picture.width * 4,
                                                    SDL_PIXELFORMAT_RGBA32));
}

std::optional<Bitmap> Decode(SDL_RWops* source, const std::string& name) {
  constexpr auto format = SDL_PIXELFORMAT_RGBA32;
  // The 1 lets SDL_image close the source, even if decoding fails. A source that couldn't be
  // opened is null and ends in the error below.
  Surface surface(source ? IMG_Load_RW(source, 1) : nullptr);
  if (surface && surface->format->format != format)
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), format, 0));
  if (!surface) {
    LogError("{}: no picture: {}", name, SDL_GetError());
    return std::nullopt;
  }
  Bitmap picture(surface->w, surface->h);
  const std::size_t row = std::size_t(picture.width) * 4;
  for (int y = 0; y < picture.height; ++y) {
    // A surface may pad its rows, so its pitch can exceed `row`. Copying row by row leaves the
    // padding out.
    std::memcpy(picture.At(0, y),
                static_cast<const std::uint8_t*>(surface->pixels) + std::size_t(y) * surface->pitch, row);
  }
  return picture;
}

} // namespace

std::optional<Bitmap> LoadBitmap(const std::filesystem::path& file) {
  return Decode(SDL_RWFromFile(file.c_str(), "rb"), file.string());
}

std::optional<Bitmap> DecodeBitmap(std::span<const std::uint8_t> bytes) {
  return Decode(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), "downloaded picture");
}

std::optional<std::vector<std::uint8_t>> EncodeBitmap(const Bitmap& picture) {
  // Large enough even if the picture can't be compressed.
  std::vector<std::uint8_t> bytes(picture.pixels.size() * 2 + 1024);
  const Stream stream(SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size())));
  const Surface surface = View(picture);
  // The 0 keeps the stream open, because its position is still needed below.
  if (!stream || !surface || IMG_SavePNG_RW(surface.get(), stream.get(), 0) != 0) {
    LogError("can't encode the picture: {}", SDL_GetError());
    return std::nullopt;
  }
  // The position after writing is the length of the PNG, so this cuts off the unused rest of the
  // buffer.
  bytes.resize(static_cast<std::size_t>(SDL_RWtell(stream.get())));
  return bytes;
}

bool SaveBitmap(const Bitmap& picture, const std::filesystem::path& file) {
  const Surface surface = View(picture);
  if (surface && IMG_SavePNG(surface.get(), file.c_str()) == 0) return true;
  LogError("{}: can't save the picture: {}", file.string(), SDL_GetError());
  return false;
}
