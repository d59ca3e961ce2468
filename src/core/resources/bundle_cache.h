#pragma once
#include <filesystem>
#include <optional>
#include <string_view>

#include "engine/scene/assets.h"
#include "protocol/patch/patch_lists.h"

// The place on the device for one version of a bundle: its archive and the unpacked files. An archive is only
// stored or opened if it matches the lists of the server.
class BundleCache {
 public:
  explicit BundleCache(CommonClass::VersionFileInfo bundle);

  bool IsCached() const;
  void ClearOtherVersions() const;
  // Returns `nullopt` if the archive is missing or damaged. A damaged one is deleted.
  std::optional<AssetFolder> Load() const;
  std::optional<AssetFolder> StoreAndLoad(std::string_view archive) const;
  // Unpacks an archive without storing a copy of it in the cache.
  std::optional<AssetFolder> Unpack(std::string_view archive) const;

 private:
  bool IsGenuine(std::string_view archive) const;
  std::filesystem::path ArchiveFile() const { return folder / "bundle.zip"; }

  CommonClass::VersionFileInfo info;
  std::filesystem::path folder;
};
