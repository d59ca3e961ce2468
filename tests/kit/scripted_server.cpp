/*
 * Collects what clients send, and lets the test send, drop and look from its own thread. Socket
 * callbacks cut the bytes into messages and append them to one list for all clients. The mutex
 * guards this list and the list of clients.
 */
#include "kit/scripted_server.h"

#include <algorithm>
#include <iterator>

#include "practice/service.h"

SOCKADDR_INET ScriptedServer::Address() const {
  return practice::LoopbackAddress(Port());
}

void ScriptedServer::Accept(Socket socket) {
  const auto client = std::make_shared<Client>();
  client->socket = std::move(socket);
  // Captures a plain pointer: a shared one, held by the client's own socket, would keep the client
  // alive forever.
  client->socket.Start({.received = [this, client = client.get()](std::span<const std::uint8_t> bytes) {
    // Needs no lock, because each client has its own cutter.
    auto messages = client->cutter.Add(bytes);
    const std::lock_guard lock(mutex);
    std::ranges::move(messages, std::back_inserter(received));
  }});
  const std::lock_guard lock(mutex);
  clients.push_back(client);
}

void ScriptedServer::Send(Bytes bytes) {
  const std::lock_guard lock(mutex);
  // At least one client must have connected, since back() on an empty vector is undefined.
  clients.back()->socket.Send(std::move(bytes));
}

void ScriptedServer::Drop() {
  std::shared_ptr<Client> client;
  {
    // Holds the lock only to copy the pointer. A callback that is still running may need the mutex
    // to finish while the socket closes.
    const std::lock_guard lock(mutex);
    client = clients.back();
  }
  client->socket.Close();
}

int ScriptedServer::Clients() const {
  const std::lock_guard lock(mutex);
  return static_cast<int>(clients.size());
}

std::vector<ScriptedServer::Bytes> ScriptedServer::Received() {
  const std::lock_guard lock(mutex);
  return std::exchange(received, {});
}

// Removes the oldest message with this id and leaves the others in their order. An empty result
// means that there is none.
ScriptedServer::Bytes ScriptedServer::Take(std::uint32_t id) {
  const std::lock_guard lock(mutex);
  const auto found =
      std::ranges::find_if(received, [id](const Bytes& message) { return MessageId(message) == id; });
  if (found == received.end()) return {};
  Bytes message = std::move(*found);
  received.erase(found);
  return message;
}
