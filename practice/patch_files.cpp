#include "practice/patch_files.h"

#include <zlib.h>

#include <nlohmann/json.hpp>

#include "engine/base/crypto.h"
#include "engine/scene/assets.h"

namespace practice {

namespace {

namespace fs = std::filesystem;
using namespace std::string_literals;

// A stream of [MS-NRBF] whose root object is the text.
std::string Serialised(const std::string& text) {
  std::string stream =
      "\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0"s; // header: the root is object 1; version 1.0
  stream += "\6\1\0\0\0"s; // object 1 is a text
  std::size_t length = text.size();
  for (; length >= 0x80; length >>= 7) stream += static_cast<char>(length | 0x80);
  stream += static_cast<char>(length);
  return stream + text + '\x0B';
}

nlohmann::json VersionEntry(const fs::path& bundle, const std::string& content) {
  const std::string path = fs::path(bundle).replace_extension().generic_string();
  return {{"file_name", "AssetBundles/android/" + path + ".manifest"},
          {"bundle_name", bundle.stem().string()},
          {"bundle_name_path", path},
          {"lst_dependencies", nlohmann::json::array()},
          {"crc", crc32_z(0, BytesOf(content).data(), content.size())},
          {"version", 1},
          {"file_size", content.size()}};
}

std::string VersionList(const fs::path& folder) {
  std::map<fs::path, nlohmann::json> bundles;
  std::error_code error;
  for (const auto& file : fs::recursive_directory_iterator(folder, error)) {
    const fs::path bundle = file.path().lexically_relative(folder);
    const bool isManifest = bundle == "Android.unity3d";
    if (bundle.extension() != ".unity3d" || isManifest || !file.is_regular_file()) continue;
    if (const auto content = ReadTextFile(file)) bundles[bundle] = VersionEntry(bundle, *content);
  }
  auto list = nlohmann::json::array();
  for (auto& [bundle, entry] : bundles) list.push_back(std::move(entry));
  return Serialised(nlohmann::json{{"lst_version", list}}.dump());
}

} // namespace

std::optional<std::string> PatchFile(const fs::path& folder, const std::string& path) {
  if (path == "version_data.json") return VersionList(folder);
  const fs::path file(path);
  if (file.is_absolute() || std::ranges::count(file, fs::path("..")) > 0) return std::nullopt;
  std::error_code error;
  return fs::is_regular_file(folder / file, error) ? ReadTextFile(folder / file) : std::nullopt;
}

} // namespace practice
