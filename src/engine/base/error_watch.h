#pragma once
#include <string>
#include <string_view>
#include <vector>

// Notes the error lines of the log while it is there, so that a test or a walk can fail on those that it
// didn't expect. Of several, the one made last hears them.
class ErrorWatch {
 public:
  ErrorWatch();
  ~ErrorWatch();
  ErrorWatch(const ErrorWatch&) = delete;
  ErrorWatch& operator=(const ErrorWatch&) = delete;

  // An error line with this in it must come, or may; before the call or after it.
  static void Expect(std::string_view part);
  static void Allow(std::string_view part);
  // For the log.
  static void Note(std::string_view line);

  // A line for each error that came unexpected, and for each that was expected in vain.
  std::vector<std::string> Complaints() const;

 private:
  std::vector<std::string> errors, expected, allowed;
  ErrorWatch* outer;
};
