/*
 * Collects calls from any thread under a mutex, and runs them in the order in which they were
 * posted.
 */
#include "engine/base/main_queue.h"

#include <mutex>
#include <utility>
#include <vector>

#include "engine/base/handlers.h"

namespace {

std::mutex queueMutex;
std::vector<std::function<void()>> calls;

} // namespace

void PostToMain(std::function<void()> call) {
  const std::lock_guard lock(queueMutex);
  calls.push_back(std::move(call));
}

void RunPosted() {
  std::vector<std::function<void()>> now;
  {
    const std::lock_guard lock(queueMutex);
    // Take the calls out and release the lock before running them. A call can then post another
    // one without a deadlock; that one waits for the next RunPosted.
    now.swap(calls);
  }
  for (const auto& call : now) RunGuarded("a call from another thread", call);
}
