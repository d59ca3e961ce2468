/*
 * Runs one socket connection and passes its messages between two threads. On the socket's thread,
 * Receive cuts the bytes into whole messages and queues them under the mutex, and End stores why
 * the connection ended. The main thread empties the queue with TakeMessages and then learns of the
 * end from TakeEnd. Join and Rejoin both go through Open, which first discards everything that
 * belongs to the previous connection.
 */
#include "net/server_connector.h"

#include <iterator>
#include <utility>

void ServerConnector::Join(std::string toHost, int toPort) {
  host = std::move(toHost);
  port = toPort;
  isReconnect = false;
  Open();
}

void ServerConnector::Rejoin() {
  isReconnect = true;
  Open();
}

void ServerConnector::Open() {
  Disconnect();
  // Drops the beginning of a message that the old connection left unfinished; otherwise the new
  // server's first bytes would be appended to it. This comes after Disconnect has closed the
  // socket, whose thread uses the cutter.
  cutter = {};
  socket.Connect(host, static_cast<std::uint16_t>(port),
                 {.received = [this](std::span<const std::uint8_t> bytes) { Receive(bytes); },
                  .closed = [this](std::string_view reason) { End(reason); }});
}

void ServerConnector::Disconnect() {
  socket.Close();
  // Lets a caller that is still working through taken messages notice that they belong to an older
  // connection.
  ++connection;
  isDisconnected = false;
  const std::lock_guard lock(mutex);
  messages.clear();
  end.reset();
}

std::vector<FrameCutter::Message> ServerConnector::TakeMessages() {
  const std::lock_guard lock(mutex);
  // Leaves an empty queue behind, so each message is handed out once, and holds the mutex only for
  // the swap.
  return std::exchange(messages, {});
}

std::optional<std::string> ServerConnector::TakeEnd() {
  const std::lock_guard lock(mutex);
  // Holds the end back while messages are queued, so that the last ones, which may explain the
  // end, are handled first.
  if (!end || !messages.empty()) return std::nullopt;
  isDisconnected = true;
  return std::exchange(end, std::nullopt);
}

void ServerConnector::Receive(std::span<const std::uint8_t> bytes) {
  // Done outside the lock, since only this thread uses the cutter. The result is empty as long as
  // no message is complete.
  auto whole = cutter.Add(bytes);
  {
    const std::lock_guard lock(mutex);
    std::ranges::move(whole, std::back_inserter(messages));
  }
  if (cutter.Fault().empty()) return;
  // Whole messages that came before the fault are already queued, so the main thread still gets
  // them before this reason.
  End(cutter.Fault());
  socket.Close();
}

void ServerConnector::End(std::string_view reason) {
  const std::lock_guard lock(mutex);
  end = reason;
}
