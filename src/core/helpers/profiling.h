#pragma once
#include <string>
#include <string_view>

// Measures sections of the code by name, and logs how long each took, coloured by that.
class Profiling {
 public:
  static void BeginProfiling(const std::string& id);
  static void EndProfiling(const std::string& id);

  // A tag for the console.
  static std::string_view ColorOf(double seconds);
};
