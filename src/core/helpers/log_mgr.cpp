/*
 * Decides by level and group which lines reach the engine's log. Writes makes the decision:
 * WriteFormatted asks it before it spends time on formatting, and Write asks it for plain messages
 * too.
 */
#include "core/helpers/log_mgr.h"

#include <atomic>

#include "core/helpers/traces.h"
#include "engine/base/log.h"

namespace {

// The shift needs 64 bits, because HuaweiSdk is 33. A group's number must stay below 64.
constexpr std::uint64_t Bit(LogEnum group) {
  return std::uint64_t{1} << static_cast<int>(group);
}

// One bit for each group; atomic, because socket threads read it.
std::atomic<std::uint64_t> enabledGroups =
    Bit(LogEnum::Default) | Bit(LogEnum::QuickSDK) | Bit(LogEnum::IAP) | Bit(LogEnum::SendReceive);

std::atomic<bool> showsTraces = true;

} // namespace

void HideTraces() {
  showsTraces = false;
}

void LogMgr::SetGroup(LogEnum group) {
  enabledGroups |= Bit(group);
}
void LogMgr::ReleaseGroup(LogEnum group) {
  enabledGroups &= ~Bit(group);
}

bool LogMgr::Writes(LogEnum group, eSHOW_LOG_LEVEL level) {
  // Warnings and errors of the default group still pass after HideTraces.
  if (level == eSHOW_LOG_LEVEL::ALL && group == LogEnum::Default && !showsTraces) return false;
  // A higher level lets more through: at WARRING (2), lines of ERROR (1) pass and those of ALL (3)
  // don't.
  return LOG_LEVEL >= level && (enabledGroups & Bit(group)) != 0;
}

void LogMgr::Write(LogEnum group, eSHOW_LOG_LEVEL level, std::string_view message) {
  if (!Writes(group, level)) return;
  ::Log(level == eSHOW_LOG_LEVEL::ERROR     ? LogLevel::Error
        : level == eSHOW_LOG_LEVEL::WARRING ? LogLevel::Warning
                                            : LogLevel::Information,
        message);
}

void CommonMethod::Debug(std::string_view text) {
  ::Log(LogLevel::Warning, text);
}
