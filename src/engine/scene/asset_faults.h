#pragma once
#include <string>
#include <string_view>

// While an object of this class exists, errors of loading assets are stored in it instead of being logged.
// Code that reads a file can then report the line that needs the asset.
class AssetFaults {
 public:
  AssetFaults();
  ~AssetFaults();
  AssetFaults(const AssetFaults&) = delete;
  AssetFaults& operator=(const AssetFaults&) = delete;

  // Stores the error in the newest object of this class, or logs it if there is none.
  static void Report(std::string fault);
  // Reports that an asset is missing. In the log, each asset appears only once.
  static void ReportMissing(std::string_view asset);

  std::string last; // the last error; empty if there was none

 private:
  static inline AssetFaults* innermost = nullptr;
  AssetFaults* outer; // previous object, which is active again when this one is destroyed
};
