/*
 * Keeps a version of a bundle on disk and turns its archive into an asset folder. Load and
 * StoreAndLoad both go through Unpack, which checks the archive before it writes any file. The
 * hash names the version's folder, or the CRC if there is no hash, so versions lie side by side
 * until ClearOtherVersions removes the others.
 */
#include "core/resources/bundle_cache.h"

#include <fstream>

#include "engine/base/archive.h"
#include "engine/base/replace_file.h"
#include "engine/host/device.h"

namespace {

namespace fs = std::filesystem;

// The shift is done in int, where 536870912 still fits; 2048 << 20 would not.
constexpr std::uint64_t largestUnpacked = 512 << 20;

// Writes the file if its content is different. The file is compared at each start, so an interrupted write
// does no harm.
bool Refresh(const fs::path& file, const std::string& content) {
  if (ReadTextFile(file) == content) return true;
  std::error_code ignored;
  fs::create_directories(file.parent_path(), ignored);
  // Flushes before the check, so that a failure to write buffered data counts too.
  return std::ofstream(file, std::ios::binary).write(content.data(), std::ssize(content)).flush().good();
}

} // namespace

// `folder` is built from `info`, because `bundle` has been moved from by then.
BundleCache::BundleCache(CommonClass::VersionFileInfo bundle)
    : info(std::move(bundle)),
      folder(DataFolder() / "bundles" / info.bundle_name /
             (info.hash.empty() ? std::to_string(info.crc) : info.hash)) {}

bool BundleCache::IsCached() const {
  std::error_code error;
  return fs::exists(ArchiveFile(), error);
}

void BundleCache::ClearOtherVersions() const {
  std::error_code ignored;
  for (const auto& version : fs::directory_iterator(folder.parent_path(), ignored)) {
    if (version.path() != folder) fs::remove_all(version, ignored);
  }
}

std::optional<AssetFolder> BundleCache::Load() const {
  // A missing archive is read as empty text and takes the same path as a damaged one.
  auto assets = Unpack(ReadTextFile(ArchiveFile()).value_or(""));
  std::error_code ignored;
  if (!assets) fs::remove_all(folder, ignored);
  return assets;
}

std::optional<AssetFolder> BundleCache::StoreAndLoad(std::string_view archive) const {
  auto assets = Unpack(archive);
  // Stores the archive only after it has been unpacked, so a damaged download doesn't replace the
  // stored one.
  return assets && !ReplaceFile(ArchiveFile(), archive) ? assets : std::nullopt;
}

std::optional<AssetFolder> BundleCache::Unpack(std::string_view archive) const {
  const auto files = IsGenuine(archive) ? Unzip(archive, largestUnpacked) : std::nullopt;
  if (!files) return std::nullopt;
  for (const auto& [path, content] : *files) {
    if (!Refresh(folder / "files" / path, content)) return std::nullopt;
  }
  AssetFolder assets;
  assets.Add(folder / "files");
  return assets;
}

bool BundleCache::IsGenuine(std::string_view archive) const {
  return archive.size() == info.file_size && Crc32(archive) == info.crc &&
         (info.hash.empty() || AssetBundleManifest::HashOf(archive) == info.hash);
}
