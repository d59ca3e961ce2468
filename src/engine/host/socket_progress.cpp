#include "engine/host/socket_progress.h"

#include <algorithm>
#include <future>
#include <memory>
#include <set>
#include <thread>

#include "engine/host/traffic.h"

using namespace std::chrono_literals;

namespace {

constexpr auto longestWait = 10s; // same as the time limit for opening a connection

// Returns all connections that are open or being opened.
std::set<const SocketProgress*>& All() {
  // Never destroyed, because socket threads may still use it while the program ends.
  static auto& all = *std::make_unique<std::set<const SocketProgress*>>().release();
  return all;
}

} // namespace

void SocketProgress::Calls() {
  hasCalled = true;
  All().insert(this);
}

void SocketProgress::Stands(std::uint16_t from, std::uint16_t to) {
  ownPort = from;
  otherPort = to;
  All().insert(this);
}

void SocketProgress::Ends() {
  All().erase(this);
}

bool SocketProgress::IsAtRest() const {
  const auto other = std::ranges::find_if(All(), [this](const SocketProgress* end) {
    return ownPort != 0 && end->ownPort == otherPort && end->otherPort == ownPort;
  });
  // The other end isn't in this program. An accepted connection may belong to a web request. A connection
  // that this program has opened will soon find its other end.
  if (other == All().end()) return !hasCalled && !isClosing;
  return !(*other)->listens || ((*other)->received == sent && !isClosing);
}

bool SocketProgress::AllAreAtRest() {
  std::packaged_task<bool()> look([] { return std::ranges::all_of(All(), &SocketProgress::IsAtRest); });
  auto answer = look.get_future();
  PostToSocketThread([&look] { std::exchange(look, {})(); });
  return answer.get();
}

bool WaitForSockets() {
  if (!SocketProgress::hasNewTraffic.exchange(false)) return false;
  const auto due = std::chrono::steady_clock::now() + longestWait;
  while (!SocketProgress::AllAreAtRest() && std::chrono::steady_clock::now() < due)
    std::this_thread::sleep_for(100us);
  return true;
}
