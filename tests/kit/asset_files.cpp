/*
 * Switches the game's assets to a temporary folder named after the process id, and back to the
 * usual folders when the object goes, which also deletes the temporary one.
 */
#include "kit/asset_files.h"

#include <unistd.h>

#include <fstream>

#include "engine/scene/assets.h"
#include "kit/errors.h"

AssetFiles::AssetFiles()
    : folder(std::filesystem::temp_directory_path() / ("client_assets_" + std::to_string(getpid()))) {
  SetAssetFolders({});
  wereUsed = true;
  AllowErrors("there is no asset NotBundle/GameSettingData"); // the first test of a process tries to load it
}

AssetFiles::~AssetFiles() {
  SetAssetFolders({ASSETS, "bundles"});
  std::error_code ignored;
  std::filesystem::remove_all(folder, ignored);
}

void AssetFiles::Write(std::string_view path, std::string_view text) {
  const auto file = folder / path;
  std::filesystem::create_directories(file.parent_path());
  std::ofstream(file, std::ios::binary) << text;
  // Until the first write, no asset folder is set at all.
  SetAssetFolders({folder});
}
