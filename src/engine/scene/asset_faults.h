#pragma once
#include <string>
#include <string_view>

// While one is there, an asset that can't be loaded is noted in it and not logged: who reads a file can say
// which line asked for the asset.
class AssetFaults {
 public:
  AssetFaults();
  ~AssetFaults();
  AssetFaults(const AssetFaults&) = delete;
  AssetFaults& operator=(const AssetFaults&) = delete;

  // To the one that was made last, or to the log when there is none.
  static void Report(std::string fault);
  // The same, but the log hears of each only once.
  static void ReportMissing(std::string_view asset);

  std::string last; // empty while all is well

 private:
  static inline AssetFaults* innermost = nullptr;
  AssetFaults* outer; // they come and go with the calls on the stack
};
