#pragma once
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <functional>

// How far one end of a connection has come. It tells so here, that WaitForSockets (traffic.h) may know when
// nothing is under way; the sockets themselves never ask. Belongs to the socket thread.
class SocketProgress {
 public:
  void Calls();
  void Stands(std::uint16_t from, std::uint16_t to);
  void Listens() { listens = true; }
  void Sends(std::size_t size) { sent += size; }
  void Receives(std::size_t size) { received += size; }
  void Closes() { isClosing = true; }
  void Ends();

  // Somebody has asked something of a socket since WaitForSockets last looked.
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
