#pragma once
#include <filesystem>
#include <string>
#include <string_view>

// A folder of a test's own that stands for all assets as long as this object is there.
class AssetFiles {
 public:
  AssetFiles();
  ~AssetFiles();
  AssetFiles(const AssetFiles&) = delete;
  AssetFiles& operator=(const AssetFiles&) = delete;

  void Write(std::string_view path, std::string_view text);
  // A comma-separated table, named as the game names it.
  void Table(std::string_view path, std::string_view text) { Write(std::string(path) + ".csv", text); }

 private:
  std::filesystem::path folder;
};
