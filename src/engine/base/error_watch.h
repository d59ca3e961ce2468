#pragma once
#include <string>
#include <string_view>
#include <vector>

// Collects the error lines of the log while it exists. Tests fail if there are errors that they didn't
// expect. If several objects exist, the newest one gets the lines.
class ErrorWatch {
 public:
  ErrorWatch();
  ~ErrorWatch();
  ErrorWatch(const ErrorWatch&) = delete;
  ErrorWatch& operator=(const ErrorWatch&) = delete;

  // Declare an error line that contains this text: Expect requires it, Allow permits it. Call them before
  // or after the error.
  static void Expect(std::string_view part);
  static void Allow(std::string_view part);
  // Called by the log.
  static void Note(std::string_view line);

  // Returns a line for each unexpected error, and for each expected error that is missing.
  std::vector<std::string> Complaints() const;

 private:
  std::vector<std::string> errors, expected, allowed;
  ErrorWatch* outer;
};
