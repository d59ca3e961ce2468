/*
 * Checks that WaitForSockets() returns only after pending connections, bytes and closings have
 * reached their sockets, so that a test can look at the results without polling.
 */
#include "engine/host/traffic.h"

#include <atomic>

#include "engine/host/socket.h"

TEST(Traffic, AllHasComeOnceItWasWaitedFor) {
  std::atomic<std::size_t> received = 0;
  std::atomic<bool> isClosed = false;
  Socket accepted, caller;
  const Listener listener(0, [&](Socket socket) { accepted = std::move(socket); });
  caller.Connect("127.0.0.1", listener.Port(), {});
  EXPECT_TRUE(WaitForSockets());
  ASSERT_TRUE(caller.Connected() && accepted.Connected());
  // Nothing is under way any more, so this second call reports false.
  EXPECT_FALSE(WaitForSockets());

  accepted.Start(
      {.received = [&](auto bytes) { received += bytes.size(); }, .closed = [&](auto) { isClosed = true; }});
  caller.Send(std::vector<std::uint8_t>(5'000'000));
  WaitForSockets();
  EXPECT_EQ(received, 5'000'000);
  caller.Close();
  WaitForSockets();
  EXPECT_TRUE(isClosed);
}
