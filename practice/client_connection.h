#pragma once
#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/base/crypto.h"
#include "engine/host/socket.h"

namespace practice {

// The server's end of a connection. The socket's thread only collects the bytes that arrive. Everything else
// runs on the thread that updates the server.
class ClientConnection {
 public:
  explicit ClientConnection(Socket socket);

  // Returns the bytes that have arrived since the last call.
  Bytes Take();
  void Send(Bytes bytes);
  // Delays everything that is sent from now on by at least that time, and keeps its order.
  void HoldBack(double seconds) { holdSeconds = std::max(holdSeconds, seconds); }
  // Closes the connection once everything sent so far has gone out.
  void Close() { isClosing = true; }
  bool IsClosing() const { return isClosing; }

  // Sends delayed bytes when their time has come. Returns false when the connection has ended.
  bool Flush(double seconds);

  std::size_t entrance = 0; // index of the service's port to which the client connected

 private:
  Bytes outgoing;
  double holdSeconds = 0;
  bool isClosing = false;

  std::mutex mutex; // guards `incoming` and `hasEnded`
  Bytes incoming;
  bool hasEnded = false;
  Socket socket; // must be the last field: its destructor waits for callbacks, which use the other fields
};

} // namespace practice
