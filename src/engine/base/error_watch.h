#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/log.h"

// Collects the error lines of the log while it exists, and the warnings if they are asked for. Tests fail if
// there are lines that they didn't expect. If several objects exist, the newest one gets the lines.
class ErrorWatch {
 public:
  explicit ErrorWatch(LogLevel lowest = LogLevel::Error);
  ~ErrorWatch();
  ErrorWatch(const ErrorWatch&) = delete;
  ErrorWatch& operator=(const ErrorWatch&) = delete;

  // Declare an error line that contains this text: Expect requires it, Allow permits it. Call them before
  // or after the error.
  static void Expect(std::string_view part);
  static void Allow(std::string_view part);
  // Called by the log.
  static void Note(LogLevel level, std::string_view line);

  // Returns a line for each unexpected error, and for each expected error that is missing.
  std::vector<std::string> Complaints() const;

 private:
  std::vector<std::string> errors, expected, allowed;
  LogLevel lowest;
  ErrorWatch* outer;
};
