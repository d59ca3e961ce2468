#pragma once
#include <filesystem>
#include <string>
#include <string_view>

// A folder that replaces all assets as long as this object exists.
class AssetFiles {
 public:
  AssetFiles();
  ~AssetFiles();
  AssetFiles(const AssetFiles&) = delete;
  AssetFiles& operator=(const AssetFiles&) = delete;

  void Write(std::string_view path, std::string_view text);
  // Writes a comma-separated table. `path` is the one by which the game loads it.
  void Table(std::string_view path, std::string_view text) { Write(std::string(path) + ".csv", text); }

  static inline bool wereUsed = false; // true if the running test had files of its own

 private:
  std::filesystem::path folder;
};
