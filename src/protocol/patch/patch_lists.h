#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The two files in which the patch server lists its bundles. A bundle is a zip archive of asset files.

namespace CommonClass {

// A bundle in the version list.
struct VersionFileInfo {
  std::string file_name; // path in the list; the client replaces it with the bundle's full URL
  std::string bundle_name;
  std::string bundle_name_path; // the path below the root of all bundles, without a file extension
  std::string url;
  std::vector<std::string> lst_dependencies; // bundles that it needs
  std::vector<std::string> lst_scene; // "Loading.unity"
  std::uint32_t crc = 0;
  std::int32_t version = 0;
  std::uint32_t file_size = 0;
  std::string hash; // from the manifest; empty when that has none
  bool checkDownload = false;
};

// One JSON text in a stream of [MS-NRBF].
struct VersionFile {
  static constexpr std::string_view fileName = "version_data.json";

  // Returns `nullopt` for a stream with any other content.
  static std::optional<VersionFile> Read(std::string_view stream);
  std::string Written() const;

  std::vector<VersionFileInfo> lst_version;
};

struct ManifestFileInfo {
  std::string file_name;
  std::vector<std::string> lst_dependencies, lst_scene;
  std::uint32_t crc = 0, file_size = 0;
};

struct ManifestFile {
  std::vector<ManifestFileInfo> lst_manifest;
};

} // namespace CommonClass

// The hash of each bundle. It is a bundle itself.
struct AssetBundleManifest {
  static constexpr std::string_view fileName = "Android.unity3d";

  // SHA-256, in hexadecimal digits.
  static std::string HashOf(std::string_view bundle);
  static std::optional<AssetBundleManifest> Read(std::string_view bundle);
  std::optional<std::string> Written() const;

  std::map<std::string, std::string> hashes; // by the bundle's path
};
