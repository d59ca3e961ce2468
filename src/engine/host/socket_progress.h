#pragma once
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <functional>

// State of one end of a connection. The sockets report it here, so that WaitForSockets (traffic.h) knows when
// all data has arrived. Only used on the socket thread.
class SocketProgress {
 public:
  void Calls();
  void Stands(std::uint16_t from, std::uint16_t to);
  void Listens() { listens = true; }
  void Sends(std::size_t size) { sent += size; }
  void Receives(std::size_t size) { received += size; }
  void Closes() { isClosing = true; }
  void Ends();

  // A socket has had something to do since the last call of WaitForSockets.
  static inline std::atomic<bool> hasNewTraffic = false;

 private:
  friend bool WaitForSockets();
  static bool AllAreAtRest();
  bool IsAtRest() const;

  std::uint16_t ownPort = 0, otherPort = 0;
  std::size_t sent = 0, received = 0;
  bool hasCalled = false, listens = false, isClosing = false;
};

void PostToSocketThread(std::function<void()> work);
