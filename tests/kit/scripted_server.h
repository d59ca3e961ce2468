#pragma once
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/host/socket.h"
#include "protocol/hero/hero_records.h"
#include "protocol/wire/frame_cutter.h"
#include "protocol/wire/packet.h"

// A server on a free port of this machine, which says what the test tells it to.
class ScriptedServer {
 public:
  using Bytes = std::vector<std::uint8_t>;

  std::uint16_t Port() const { return listener.Port(); }
  std::string Url() const { return "tcp://127.0.0.1:" + std::to_string(Port()); }
  SOCKADDR_INET Address() const;

  // To the client that came last.
  void Send(Bytes bytes);
  void Send(Packet&& packet) { Send(*Encode(packet)); }
  void Drop();

  int Clients() const;
  // The messages that clients have sent since the last call.
  std::vector<Bytes> Received();
  // The next message of that kind, out of all that have come; none as long as it hasn't.
  template <class Message>
  std::shared_ptr<Message> Received(WorldMap_CM_Protocol id) {
    Message message(id);
    const auto bytes = Take(static_cast<std::uint32_t>(id));
    if (bytes.empty() || !Decode(message, bytes)) return nullptr;
    return std::make_shared<Message>(message);
  }

 private:
  struct Client {
    FrameCutter cutter;
    Socket socket; // the last field: it waits for its events, which use the others
  };

  void Accept(Socket socket);
  Bytes Take(std::uint32_t id);

  mutable std::mutex mutex;
  std::vector<Bytes> received;
  std::vector<std::shared_ptr<Client>> clients; // after what their events use
  Listener listener{0, [this](Socket socket) { Accept(std::move(socket)); }};
};
