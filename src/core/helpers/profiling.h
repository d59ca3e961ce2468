#pragma once
#include <string>
#include <string_view>

// Measures sections of the code by name. Logs how long each one took, in a colour that shows whether it was
// slow.
class Profiling {
 public:
  static void BeginProfiling(const std::string& id);
  static void EndProfiling(const std::string& id);

  // Returns a colour tag for the console.
  static std::string_view ColorOf(double seconds);
};
