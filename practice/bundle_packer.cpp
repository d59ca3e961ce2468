/*
 * Turns a tree of asset folders into what a patch server offers. ReadFolders loads all files into
 * memory, grouped by folder. PackBundles then zips one folder after the other, lets Describe make
 * its entry for the version list, and writes the bundle. The manifest and the list follow once all
 * bundles are written.
 */
#include "practice/bundle_packer.h"

#include <algorithm>
#include <set>

#include "engine/base/archive.h"
#include "engine/base/log.h"
#include "engine/base/replace_file.h"
#include "engine/base/unicode.h"
#include "engine/scene/assets.h"
#include "protocol/patch/patch_lists.h"

namespace practice {

namespace {

namespace fs = std::filesystem;
using Folders = std::map<fs::path, ArchiveFiles>;

// Groups files by the folder that holds them directly, so a subfolder becomes a bundle of its own:
// "Prefabs/World/A.prefab" is file "A.prefab" of "Prefabs/World". If `assets` can't be opened, the
// error code keeps the iterator from throwing, and the result is empty.
Folders ReadFolders(const fs::path& assets) {
  Folders folders;
  std::error_code error;
  for (const auto& file : fs::recursive_directory_iterator(assets, error)) {
    if (!file.is_regular_file()) continue;
    const fs::path path = file.path().lexically_relative(assets);
    folders[path.parent_path()][path.filename()] = ReadTextFile(file).value_or("");
  }
  return folders;
}

// Only the last part of the path counts, in lower case: "Prefabs/World" gives "world".
std::string BundleName(const fs::path& folder) {
  return LowerCase(folder.filename().string());
}

// Needs all folders, not just its own, to find the dependencies. The checksum and size are those
// of the packed bundle.
CommonClass::VersionFileInfo Describe(const fs::path& folder, const Folders& all, const std::string& bundle) {
  CommonClass::VersionFileInfo info;
  info.bundle_name = BundleName(folder);
  info.bundle_name_path = LowerCase(folder.generic_string());
  info.file_name = "AssetBundles/android/" + info.bundle_name_path + ".manifest";
  info.crc = Crc32(bundle);
  info.version = 1;
  info.file_size = static_cast<std::uint32_t>(bundle.size());
  const ArchiveFiles& files = all.at(folder);
  for (const auto& [name, content] : files) {
    if (name.ends_with(".scene")) info.lst_scene.push_back(fs::path(name).replace_extension(".unity"));
  }
  // A bundle depends on another one if one of its files names a path in that bundle's folder.
  for (const auto& other : all) {
    // The slash at the end keeps "Prefabs/World" from matching a path in "Prefabs/WorldMap".
    const auto refers = [path = other.first.generic_string() + '/'](const auto& file) {
      return file.second.find(path) != std::string::npos;
    };
    if (other.first != folder && std::ranges::any_of(files, refers))
      info.lst_dependencies.push_back(BundleName(other.first));
  }
  return info;
}

// Takes an optional so that content that couldn't be made fails in the same way as a file that
// couldn't be written.
bool Write(const fs::path& file, const std::optional<std::string>& content) {
  if (!content || ReplaceFile(file, *content)) {
    LogError("{}: can't be written", file.string());
    return false;
  }
  // Let everybody read the file, since the folder may be copied to where another user plays.
  std::error_code ignored;
  fs::permissions(file, fs::perms::group_read | fs::perms::others_read, fs::perm_options::add, ignored);
  return true;
}

} // namespace

bool PackBundles(const fs::path& assets, const fs::path& patchFolder) {
  const Folders folders = ReadFolders(assets);
  CommonClass::VersionFile list;
  AssetBundleManifest manifest;
  std::set<std::string> names{""}; // contains "", so that files outside of folders are refused
  for (const auto& [folder, files] : folders) {
    // "Maps/World" and "Prefabs/world" would both be bundle "world", and dependencies, which hold
    // just that name, couldn't tell them apart.
    if (!names.insert(BundleName(folder)).second) {
      LogError("{}: a bundle's folder needs a name of its own", (assets / folder).string());
      return false;
    }
    const auto bundle = Zip(files);
    // If zipping failed, an empty text stands in here. Write then refuses the missing bundle and
    // the function returns, before `*bundle` is read below.
    const auto& info = list.lst_version.emplace_back(Describe(folder, folders, bundle.value_or("")));
    if (!Write(patchFolder / (info.bundle_name_path + ".unity3d"), bundle)) return false;
    manifest.hashes[info.bundle_name_path] = AssetBundleManifest::HashOf(*bundle);
  }
  // The version list comes last and only if the manifest was written, so a new list names no
  // bundle that failed to be written.
  return Write(patchFolder / AssetBundleManifest::fileName, manifest.Written()) &&
         Write(patchFolder / CommonClass::VersionFile::fileName, list.Written());
}

} // namespace practice
