#include "tables/text_asset.h"

#include <fstream>

std::filesystem::path assetFolder = "assets";

std::optional<std::string> LoadTextAsset(std::string_view path) {
  std::ifstream file(assetFolder / (std::string(path) + ".csv"), std::ios::binary);
  if (!file) return std::nullopt;
  std::string text(static_cast<std::size_t>(file.seekg(0, std::ios::end).tellg()), '\0');
  file.seekg(0).read(text.data(), static_cast<std::streamsize>(text.size()));
  return text;
}
