#pragma once
#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/base/crypto.h"
#include "engine/host/socket.h"

namespace practice {

// The server's end of a connection. The socket thread only gathers what comes: all else happens on the thread
// that updates the server.
class Link {
 public:
  explicit Link(Socket socket);

  // What has come since the last call.
  Bytes Take();
  void Send(Bytes bytes);
  // What is sent from now on waits at least so long, in its order.
  void HoldBack(double seconds) { holdSeconds = std::max(holdSeconds, seconds); }
  // What was sent before still goes out.
  void Close() { isClosing = true; }
  bool IsClosing() const { return isClosing; }

  // Lets out what is due. False when the connection is over.
  bool Flush(double seconds);

  std::size_t entrance = 0; // at which of its service's ports it came in

 private:
  Bytes outgoing;
  double holdSeconds = 0;
  bool isClosing = false;

  std::mutex mutex; // of the two that follow
  Bytes incoming;
  bool hasEnded = false;
  Socket socket; // the last field: it waits for its events, which use the others
};

} // namespace practice
