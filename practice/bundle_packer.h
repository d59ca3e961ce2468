#pragma once
#include <filesystem>

namespace practice {

// Packs the files of each folder below `assets` into a bundle with that folder's name. Writes the bundles,
// their version list and their manifest into `patchFolder`. Returns false and logs an error if that fails.
bool PackBundles(const std::filesystem::path& assets, const std::filesystem::path& patchFolder);

} // namespace practice
