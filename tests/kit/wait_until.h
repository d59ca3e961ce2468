#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "engine/base/main_queue.h"

// Waits until the condition is true, while other threads work, and runs what they post. Returns false after
// too many short sleeps. It counts these instead of reading a clock, because a clock would run on while a
// busy machine doesn't run the threads.
inline bool WaitUntil(const std::function<bool()>& condition,
                      std::chrono::milliseconds most = std::chrono::seconds(10)) {
  constexpr std::chrono::milliseconds nap{1};
  for (auto left = most; !condition(); left -= nap) {
    if (left <= left.zero()) return false;
    std::this_thread::sleep_for(nap);
    RunPosted();
  }
  return true;
}
