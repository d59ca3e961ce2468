/*
 * Collects a socket's bytes under the mutex until the server's thread takes them, and passes
 * answers to the socket at once or after a delay.
 */
#include "practice/client_connection.h"

namespace practice {

ClientConnection::ClientConnection(Socket accepted) : socket(std::move(accepted)) {
  socket.Start({.received =
                    [this](ByteView bytes) {
                      const std::lock_guard lock(mutex);
                      incoming.insert(incoming.end(), bytes.begin(), bytes.end());
                    },
                .closed =
                    [this](std::string_view) {
                      const std::lock_guard lock(mutex);
                      hasEnded = true;
                    }});
}

Bytes ClientConnection::Take() {
  const std::lock_guard lock(mutex);
  return std::exchange(incoming, {});
}

void ClientConnection::Send(Bytes bytes) {
  if (isClosing) return;
  // Flush lowers the hold and empties `outgoing` in the same call, so a direct send can't overtake
  // delayed bytes.
  if (holdSeconds <= 0) return socket.Send(std::move(bytes));
  outgoing.insert(outgoing.end(), bytes.begin(), bytes.end());
}

bool ClientConnection::Flush(double seconds) {
  holdSeconds -= seconds;
  if (holdSeconds <= 0) {
    socket.Send(std::exchange(outgoing, {}));
    if (isClosing) return false;
  }
  const std::lock_guard lock(mutex);
  // An ended connection still counts as alive until its last bytes have been taken.
  return !hasEnded || !incoming.empty();
}

} // namespace practice
