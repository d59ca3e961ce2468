#include "practice/lockstep.h"

#include <thread>

#include "engine/host/traffic.h"
#include "practice/practice_server.h"

namespace practice {

void UpdateInStep(PracticeServer& server, double seconds) {
  WaitForSockets();
  server.Update(seconds);
  // Clients only speak on a new connection once the server has accepted it: update again for their first
  // messages.
  if (WaitForSockets()) server.Update(0);
  while (WebIsBusy()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    server.Update(0);
  }
  WaitForSockets();
}

} // namespace practice
