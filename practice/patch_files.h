#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace practice {

// Returns the present content of a file below the folder. Returns `nullopt` if there is no such file, or if
// the path leads out of the folder.
std::optional<std::string> PatchFile(const std::filesystem::path& folder, const std::string& path);

} // namespace practice
