#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "engine/base/main_queue.h"

// Lets other threads work, and runs what they post, until the condition holds. False when it takes too long.
inline bool WaitUntil(const std::function<bool()>& condition,
                      std::chrono::milliseconds most = std::chrono::seconds(10)) {
  const auto end = std::chrono::steady_clock::now() + most;
  while (!condition()) {
    if (std::chrono::steady_clock::now() > end) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    RunPosted();
  }
  return true;
}
