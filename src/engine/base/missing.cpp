/*
 * Logs each missing thing once, by keeping the full error lines in a set until ForgetMissing
 * empties it.
 */
#include "engine/base/missing.h"

#include <set>
#include <string>

#include "engine/base/log.h"

namespace {

std::set<std::string>& Reported() {
  static std::set<std::string> lines;
  return lines;
}

} // namespace

void ReportMissing(std::string_view kind, std::string_view name) {
  // The kind is part of the key, so two kinds with the same name are both reported.
  const auto [line, isNew] = Reported().insert(fmt::format("there is no {} {}", kind, name));
  if (isNew) Log(LogLevel::Error, *line);
}

void ForgetMissing() {
  Reported().clear();
}
