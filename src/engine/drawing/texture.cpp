/*
 * Registers one reader for PNG and JPEG files while the program starts; it returns null if the
 * picture can't be loaded.
 */
#include "engine/drawing/texture.h"

namespace {

std::shared_ptr<Asset> ReadTexture(const std::filesystem::path& file) {
  auto picture = LoadBitmap(file);
  return picture ? std::make_shared<Texture>(*std::move(picture)) : nullptr;
}

const bool isRegistered =
    RegisterAssetReader(".png", ReadTexture) && RegisterAssetReader(".jpg", ReadTexture);

} // namespace
