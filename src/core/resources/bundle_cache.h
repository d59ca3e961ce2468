#pragma once
#include <filesystem>
#include <optional>
#include <string_view>

#include "engine/scene/assets.h"
#include "protocol/patch/patch_lists.h"

// Where one version of a bundle is kept on the device: its archive, and beside it the files unpacked. Nothing
// is stored or opened that isn't what the lists describe.
class BundleCache {
 public:
  explicit BundleCache(CommonClass::VersionFileInfo bundle);

  bool IsCached() const;
  void ClearOtherVersions() const;
  // None when it isn't there or is damaged; then it is no longer cached.
  std::optional<AssetFolder> Load() const;
  std::optional<AssetFolder> StoreAndLoad(std::string_view archive) const;
  // For an archive that is kept elsewhere.
  std::optional<AssetFolder> Unpack(std::string_view archive) const;

 private:
  bool IsGenuine(std::string_view archive) const;
  std::filesystem::path ArchiveFile() const { return folder / "bundle.zip"; }

  CommonClass::VersionFileInfo info;
  std::filesystem::path folder;
};
