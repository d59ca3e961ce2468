#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace practice {

// A file below the folder, as it is now. None for a path that leads out of the folder.
std::optional<std::string> PatchFile(const std::filesystem::path& folder, const std::string& path);

} // namespace practice
