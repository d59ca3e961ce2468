#pragma once
#include <filesystem>
#include <string_view>

// An assets folder of a test's own, with the files that the test writes. It is there as long as this object.
class AssetFiles {
 public:
  AssetFiles();
  ~AssetFiles();
  AssetFiles(const AssetFiles&) = delete;
  AssetFiles& operator=(const AssetFiles&) = delete;

  // A comma-separated table, named as the game names it.
  void Table(std::string_view path, std::string_view text);

 private:
  std::filesystem::path before;
  std::filesystem::path folder;
};
