#include "engine/base/archive.h"

#include <zip.h>
#include <zlib.h>

#include <algorithm>
#include <filesystem>
#include <memory>

namespace {

struct FreeZip {
  void operator()(zip_t* archive) const { zip_discard(archive); }
  void operator()(zip_source_t* source) const { zip_source_free(source); }
  void operator()(zip_file_t* file) const { zip_fclose(file); }
};
template <class T>
using Held = std::unique_ptr<T, FreeZip>;

constexpr std::time_t fixedDate = 946728000; // noon of the first day of 2000

Held<zip_t> Open(const Held<zip_source_t>& source, int flags) {
  Held<zip_t> archive(source ? zip_open_from_source(source.get(), flags, nullptr) : nullptr);
  if (archive) zip_source_keep(source.get()); // keep a reference, because the archive also frees the source
  return archive;
}

bool Add(zip_t& archive, const std::string& path, const std::string& content) {
  Held<zip_source_t> source(zip_source_buffer(&archive, content.data(), content.size(), 0));
  const zip_int64_t index =
      source ? zip_file_add(&archive, path.c_str(), source.get(), ZIP_FL_ENC_UTF_8) : -1;
  if (index < 0) return false;
  static_cast<void>(source.release()); // the archive owns the source now
  return zip_file_set_mtime(&archive, index, fixedDate, 0) == 0;
}

std::optional<std::string> ReadAll(zip_source_t& source) {
  zip_stat_t facts;
  if (zip_source_stat(&source, &facts) != 0 || zip_source_open(&source) != 0) return std::nullopt;
  std::string bytes(facts.size, '\0');
  const bool whole = zip_source_read(&source, bytes.data(), bytes.size()) == std::ssize(bytes);
  zip_source_close(&source);
  return whole ? std::optional(std::move(bytes)) : std::nullopt;
}

std::optional<std::string> ReadEntry(zip_t& archive, const zip_stat_t& entry) {
  const Held<zip_file_t> file(zip_fopen_index(&archive, entry.index, 0));
  std::string content(entry.size, '\0');
  if (!file || zip_fread(file.get(), content.data(), content.size()) != std::ssize(content))
    return std::nullopt;
  char beyond = 0; // read beyond the end, because only then the library checks the checksum
  return zip_fread(file.get(), &beyond, 1) == 0 ? std::optional(std::move(content)) : std::nullopt;
}

} // namespace

std::optional<std::string> Zip(const ArchiveFiles& files) {
  const Held<zip_source_t> memory(zip_source_buffer_create(nullptr, 0, 0, nullptr));
  Held<zip_t> archive = Open(memory, ZIP_TRUNCATE);
  if (!archive) return std::nullopt;
  for (const auto& [path, content] : files) {
    if (!Add(*archive, path, content)) return std::nullopt;
  }
  if (zip_close(archive.get()) != 0) return std::nullopt;
  static_cast<void>(archive.release()); // closing has freed the archive already
  return ReadAll(*memory);
}

std::optional<ArchiveFiles> Unzip(std::string_view bytes, std::uint64_t most) {
  const Held<zip_source_t> memory(zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr));
  const Held<zip_t> archive = Open(memory, ZIP_RDONLY);
  if (!archive) return std::nullopt;
  ArchiveFiles files;
  for (zip_int64_t index = 0; index < zip_get_num_entries(archive.get(), 0); ++index) {
    zip_stat_t entry;
    if (zip_stat_index(archive.get(), index, 0, &entry) != 0) return std::nullopt;
    if (!IsPlainPath(entry.name) || entry.size > most) return std::nullopt;
    most -= entry.size;
    auto content = ReadEntry(*archive, entry);
    if (!content) return std::nullopt;
    files[entry.name] = std::move(*content);
  }
  return files;
}

bool IsPlainPath(std::string_view path) {
  const auto isSpecial = [](unsigned char sign) {
    return sign < ' ' || std::string_view("\\:%?#").find(static_cast<char>(sign)) != std::string_view::npos;
  };
  if (path.empty() || path.starts_with('/') || std::ranges::any_of(path, isSpecial)) return false;
  const std::filesystem::path parts(path);
  return std::none_of(parts.begin(), parts.end(),
                      [](const auto& part) { return part.empty() || part == "." || part == ".."; });
}

std::uint32_t Crc32(std::string_view bytes) {
  return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}
