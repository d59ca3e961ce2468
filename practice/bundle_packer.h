#pragma once
#include <filesystem>

namespace practice {

// Makes a bundle of the files of each folder below `assets`, named after that folder, and writes the bundles
// with their version list and manifest into `patchFolder`. False, and a line in the log, when that fails.
bool PackBundles(const std::filesystem::path& assets, const std::filesystem::path& patchFolder);

} // namespace practice
