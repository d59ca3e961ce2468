#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// The contents of files, by their paths.
using ArchiveFiles = std::map<std::string, std::string>;

// The same files always give the same bytes. None when the library fails.
std::optional<std::string> Zip(const ArchiveFiles& files);
// None when the archive is damaged, holds more than `most` bytes, or has a path that isn't a plain one.
std::optional<ArchiveFiles> Unzip(std::string_view archive, std::uint64_t most);

// Whether it stays below the folder or address that it is joined to, and means the same in both.
bool IsPlainPath(std::string_view path);

std::uint32_t Crc32(std::string_view bytes);
