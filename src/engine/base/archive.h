#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// Contents of files, by path.
using ArchiveFiles = std::map<std::string, std::string>;

// Packs the files. The same files always result in the same bytes. Returns `nullopt` if the library fails.
std::optional<std::string> Zip(const ArchiveFiles& files);
// Returns `nullopt` if the archive is damaged, contains more than `most` bytes, or has a
// path that isn't plain.
std::optional<ArchiveFiles> Unzip(std::string_view archive, std::uint64_t most);

// Returns true if the path can't leave the folder or URL that it is appended to, and has no characters with a
// special meaning there.
bool IsPlainPath(std::string_view path);

std::uint32_t Crc32(std::string_view bytes);
