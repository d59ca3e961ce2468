/*
 * Reads and writes two lists that are both JSON but are wrapped differently: the version list as a
 * string in a binary stream, the manifest as an asset in a zip archive. Reading goes from the
 * wrapping to the text to the members, and a failed check gives no list at all instead of a
 * partial one.
 */
#include "protocol/patch/patch_lists.h"

#include <nlohmann/json.hpp>

#include "engine/base/archive.h"
#include "engine/base/crypto.h"
#include "engine/base/json.h"
#include "engine/base/unicode.h"

namespace CommonClass {

// The hash member is left out, so it is neither read from the version list nor written to it.
// Members that the JSON lacks get their default values.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(VersionFileInfo, file_name, bundle_name, bundle_name_path,
                                                url, lst_dependencies, lst_scene, crc, version, file_size,
                                                checkDownload)

} // namespace CommonClass

namespace {

using namespace std::string_view_literals;

// The header (the root is object 1, version 1.0), and the record that says that object 1 is a string.
constexpr auto streamHead = "\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0\6\1\0\0\0"sv;
constexpr char streamEnd = '\x0B';
// Five bytes of seven bits each.
constexpr int longestLength = 35; // bits, seven to a byte

const std::string manifestAsset = "AssetBundleManifest";
constexpr std::uint64_t largestManifest = 16 << 20;
constexpr std::size_t hashDigits = 64;

std::string Serialised(std::string_view text) {
  std::string stream(streamHead);
  std::size_t length = text.size();
  // Writes the length in groups of seven bits, lowest first, with the top bit set while more
  // follow. The cast drops the higher bits: 300 becomes AC 02.
  for (; length >= 0x80; length >>= 7) stream += static_cast<char>(length | 0x80);
  stream += static_cast<char>(length);
  return stream.append(text) + streamEnd;
}

std::optional<std::string_view> Deserialised(std::string_view stream) {
  if (!stream.starts_with(streamHead) || !stream.ends_with(streamEnd)) return std::nullopt;
  // Can't wrap below zero: the head ends in a zero byte, so a stream that is only the head has
  // already failed the test for the end byte.
  stream = stream.substr(streamHead.size(), stream.size() - streamHead.size() - 1);
  std::uint64_t length = 0;
  for (int shift = 0; shift < longestLength && !stream.empty(); shift += 7) {
    const auto byte = static_cast<std::uint8_t>(stream.front());
    stream.remove_prefix(1);
    // Widened before the shift, because the fifth group is moved by 28 bits and no longer fits
    // into 32.
    length |= std::uint64_t{byte & 0x7Fu} << shift;
    if (byte < 0x80) return length == stream.size() ? std::optional(stream) : std::nullopt;
  }
  return std::nullopt;
}

// A member that is null counts as missing.
CommonClass::VersionFileInfo ReadEntry(const nlohmann::json& entry) {
  auto present = nlohmann::json::object();
  for (const auto& member : entry.items()) {
    if (!member.value().is_null()) present[member.key()] = member.value();
  }
  // Converts the JSON object into the record by means of the macro above.
  return present;
}

bool IsHash(const std::string& text) {
  return text.size() == hashDigits && text.find_first_not_of("0123456789abcdef") == text.npos;
}

} // namespace

std::optional<CommonClass::VersionFile> CommonClass::VersionFile::Read(std::string_view stream) {
  const auto text = Deserialised(stream);
  if (!text) return std::nullopt;
  // A missing lst_version or a member of the wrong type throws, so one bad entry rejects the whole
  // list.
  try {
    const nlohmann::json json = ParseJson(*text);
    VersionFile list;
    for (const auto& entry : json.at("lst_version")) list.lst_version.push_back(ReadEntry(entry));
    return list;
  } catch (const nlohmann::json::exception&) {
    return std::nullopt;
  }
}

std::string CommonClass::VersionFile::Written() const {
  return Serialised(nlohmann::json{{"lst_version", lst_version}}.dump());
}

std::string AssetBundleManifest::HashOf(std::string_view bundle) {
  // Lower case is needed because IsHash accepts no capital digits.
  return LowerCase(ToHex(Digest(DigestKind::Sha256, BytesOf(bundle))));
}

std::optional<AssetBundleManifest> AssetBundleManifest::Read(std::string_view bundle) {
  auto files = Unzip(bundle, largestManifest);
  if (!files) return std::nullopt;
  const auto json = ParseJson((*files)[manifestAsset]);
  if (!json.is_object()) return std::nullopt;
  AssetBundleManifest manifest;
  for (const auto& entry : json.items()) {
    // The type is tested first, since converting a value that isn't a string would throw.
    if (!entry.value().is_string() || !IsHash(entry.value())) return std::nullopt;
    manifest.hashes[entry.key()] = entry.value();
  }
  return manifest;
}

std::optional<std::string> AssetBundleManifest::Written() const {
  // The map is sorted by path, so equal hashes always give the same JSON text.
  return Zip({{manifestAsset, nlohmann::json(hashes).dump()}});
}
