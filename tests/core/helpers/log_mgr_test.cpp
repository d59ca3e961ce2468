/*
 * Captures the lines of LogMgr and checks which ones its level and groups let through, and that
 * none is lost when several threads write at once.
 */
#include "core/helpers/log_mgr.h"

#include <gmock/gmock.h>

#include <thread>

#include "kit/log_lines.h"

TEST(LogMgrTest, LevelAndGroupAdmitALine) {
  using enum eSHOW_LOG_LEVEL;
  // Each level also admits the graver ones. The warning keeps its braces, as it has no arguments
  // to fill in.
  const std::pair<eSHOW_LOG_LEVEL, std::vector<std::string>> cases[] = {
      {NONE, {}},
      {ERROR, {"error 1"}},
      {WARRING, {"warning {}", "error 1"}},
      {ALL, {"news", "warning {}", "error 1"}}};
  for (const auto& [level, expected] : cases) {
    LogLines log;
    LogMgr::LOG_LEVEL = level;
    LogMgr::Log(LogEnum::Default, "news");
    LogMgr::LogWarning(LogEnum::IAP, "warning {}");
    LogMgr::LogError(LogEnum::SendReceive, "error {}", 1);
    // The group decides as well: even at ALL, this error isn't written.
    LogMgr::LogError(LogEnum::HuaweiSdk, "of a group that is off");
    EXPECT_EQ(log.lines, expected);
  }
}

TEST(LogMgrTest, ThreadsLoseNoLine) {
  constexpr std::size_t threadCount = 4, linesEach = 5'000;
  LogLines log;
  std::vector<std::jthread> threads;
  for (std::size_t i = 0; i < threadCount; ++i) {
    threads.emplace_back([] {
      for (std::size_t line = 0; line < linesEach; ++line) LogMgr::Log(LogEnum::SendReceive, "line {}", line);
    });
  }
  // Destroying a jthread joins it, so all lines are written before they are counted.
  threads.clear();
  EXPECT_EQ(log.lines.size(), threadCount * linesEach);
}
