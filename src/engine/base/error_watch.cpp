/*
 * Keeps a stack of error watches, linked through `outer`, with `innermost` as its top. The
 * constructor pushes the object and the destructor pops it. The static functions write to the top
 * object and do nothing if there is none. Complaints then compares the collected lines with the
 * declared texts, so the order of errors and declarations doesn't matter. One mutex guards the
 * stack and the lists.
 */
#include "engine/base/error_watch.h"

#include <algorithm>
#include <mutex>
#include <utility>

namespace {

std::mutex mutex; // needed because any thread may log
ErrorWatch* innermost = nullptr;

bool Has(std::string_view line, std::string_view part) {
  return line.find(part) != std::string_view::npos;
}

} // namespace

ErrorWatch::ErrorWatch(LogLevel lowest) : lowest(lowest) {
  const std::lock_guard lock(mutex);
  outer = std::exchange(innermost, this);
}

ErrorWatch::~ErrorWatch() {
  const std::lock_guard lock(mutex);
  // This is only right if objects are destroyed in the reverse order of their creation.
  innermost = outer;
}

void ErrorWatch::Expect(std::string_view part) {
  // Call this before taking the lock: Allow locks the same mutex, which isn't recursive.
  Allow(part);
  const std::lock_guard lock(mutex);
  if (innermost) innermost->expected.emplace_back(part);
}

void ErrorWatch::Allow(std::string_view part) {
  const std::lock_guard lock(mutex);
  if (innermost && std::ranges::count(innermost->allowed, part) == 0) innermost->allowed.emplace_back(part);
}

void ErrorWatch::Note(LogLevel level, std::string_view line) {
  const std::lock_guard lock(mutex);
  if (!innermost || level < innermost->lowest) return;
  // A repeated line is kept once, so it leads to one complaint at most.
  if (std::ranges::count(innermost->errors, line) == 0) innermost->errors.emplace_back(line);
}

std::vector<std::string> ErrorWatch::Complaints() const {
  const std::lock_guard lock(mutex);
  std::vector<std::string> complaints;
  for (const std::string& line : errors) {
    if (std::ranges::none_of(allowed, [&](const std::string& part) { return Has(line, part); }))
      complaints.push_back("unexpected error or warning: " + line);
  }
  for (const std::string& part : expected) {
    if (std::ranges::none_of(errors, [&](const std::string& line) { return Has(line, part); }))
      complaints.push_back("no error said: " + part);
  }
  return complaints;
}
