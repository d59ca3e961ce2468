/*
 * Finds the asset's file and reads it; no file gives nullopt.
 */
#include "tables/text_asset.h"

#include "engine/scene/assets.h"

std::optional<std::string> LoadTextAsset(std::string_view path) {
  const auto file = FindAssetFile(path);
  return file ? ReadTextFile(*file) : std::nullopt;
}
