#include "engine/base/replace_file.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>

namespace {

std::error_code LastError() {
  return {errno, std::generic_category()};
}

std::error_code Write(int file, std::string_view content) {
  while (!content.empty()) {
    const ssize_t written = write(file, content.data(), content.size());
    if (written < 0 && errno != EINTR) return LastError();
    if (written > 0) content.remove_prefix(written);
  }
  return fsync(file) == 0 ? std::error_code{} : LastError();
}

std::error_code WriteNew(const std::filesystem::path& path, std::string_view content) {
  const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return LastError();
  const std::error_code error = Write(file, content);
  return close(file) == 0 || error ? error : LastError();
}

// Writes the folder to the disk, so that the file's new name survives a power failure.
std::error_code SyncFolder(const std::filesystem::path& path) {
  const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return LastError();
  const std::error_code error = fsync(folder) == 0 ? std::error_code{} : LastError();
  close(folder);
  return error;
}

} // namespace

std::error_code ReplaceFile(const std::filesystem::path& file, std::string_view content) {
  std::error_code error;
  const auto folder = std::filesystem::absolute(file, error).parent_path();
  if (!error) std::filesystem::create_directories(folder, error);
  if (error) return error;
  // Use the process number in the name, so that two clients don't write to the same file.
  auto fresh = file;
  fresh += "." + std::to_string(getpid()) + ".new";
  error = WriteNew(fresh, content);
  if (!error) std::filesystem::rename(fresh, file, error);
  if (!error) return SyncFolder(folder);
  std::error_code ignored;
  std::filesystem::remove(fresh, ignored);
  return error;
}
