/*
 * Times named sections between BeginProfiling and EndProfiling, which must get the same id. The
 * start time waits in `dic_time` until the end removes it, so an id can be used again afterwards.
 * The results appear only while LogEnum::Profiling is switched on, which it isn't at the start.
 */
#include "core/helpers/profiling.h"

#include <map>

#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"

namespace {

std::map<std::string, double> dic_time; // start time of each section
double delta_time = 0; // total of all sections so far

} // namespace

void Profiling::BeginProfiling(const std::string& id) {
  // If the id is already running, emplace keeps the first start time.
  if (!dic_time.emplace(id, RealTime()).second)
    LogMgr::Log(LogEnum::Profiling, "Wrong Begin Profiling id : {}", id);
}

void Profiling::EndProfiling(const std::string& id) {
  const auto begin = dic_time.find(id);
  if (begin == dic_time.end()) return LogMgr::Log(LogEnum::Profiling, "Wrong End Profiling id : {}", id);
  const double seconds = RealTime() - begin->second;
  // Nested sections are each added in full, so the total can exceed the time that has passed.
  delta_time += seconds;
  dic_time.erase(begin);
  LogMgr::Log(LogEnum::Profiling, "{} Profiling ID : {}, Time : {}, total_time : {}</color>",
              ColorOf(seconds), id, seconds, delta_time);
}

std::string_view Profiling::ColorOf(double seconds) {
  // For example, 0.05 is grey, 0.2 green, 0.5 yellow and 2 red.
  if (seconds > 1) return "<color=red>";
  if (seconds < 0.1f) return "<color=grey>";
  return seconds < 0.3f ? "<color=green>" : "<color=yellow>";
}
