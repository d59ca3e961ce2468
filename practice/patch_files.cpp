/*
 * Reads a file below a folder. The path is checked first, so a rejected one isn't looked up at
 * all.
 */
#include "practice/patch_files.h"

#include "engine/base/archive.h"
#include "engine/scene/assets.h"

namespace practice {

std::optional<std::string> PatchFile(const std::filesystem::path& folder, const std::string& path) {
  std::error_code error;
  if (!IsPlainPath(path) || !std::filesystem::is_regular_file(folder / path, error)) return std::nullopt;
  return ReadTextFile(folder / path);
}

} // namespace practice
