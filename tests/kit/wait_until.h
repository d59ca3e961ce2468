#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "engine/base/main_queue.h"

// Lets other threads work, and runs what they post, until the condition holds. False when it takes too long:
// that is told by so many short sleeps, as a clock would run on while a busy machine lets nobody work.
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
