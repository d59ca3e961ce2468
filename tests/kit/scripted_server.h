#pragma once
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/host/socket.h"
#include "protocol/hero/hero_records.h"
#include "protocol/wire/frame_cutter.h"
#include "protocol/wire/packet.h"

// A server on a free port of this machine. It sends what the test tells it to.
class ScriptedServer {
 public:
  using Bytes = std::vector<std::uint8_t>;

  std::uint16_t Port() const { return listener.Port(); }
  std::string Url() const { return "tcp://127.0.0.1:" + std::to_string(Port()); }
  SOCKADDR_INET Address() const;

  // Sends the message to the client that connected last.
  void Send(Bytes bytes);
  void Send(Packet&& packet) { Send(*Encode(packet)); }
  void Drop();

  int Clients() const;
  // Returns the messages that clients have sent since the last call.
  std::vector<Bytes> Received();
  // Returns the next message of that kind among all that have arrived, or null if there is none yet.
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
    Socket socket; // must be the last field: its destructor waits for callbacks, which use the others
  };

  void Accept(Socket socket);
  Bytes Take(std::uint32_t id);

  mutable std::mutex mutex;
  std::vector<Bytes> received;
  std::vector<std::shared_ptr<Client>> clients; // must stand after the fields that their callbacks use
  Listener listener{0, [this](Socket socket) { Accept(std::move(socket)); }};
};
