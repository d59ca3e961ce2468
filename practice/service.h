#pragma once
#include <functional>
#include <list>
#include <map>

#include "engine/base/handlers.h"
#include "engine/base/log.h"
#include "practice/realm.h"
#include "practice/service_ports.h"
#include "protocol/account/session.h"
#include "protocol/social/chat.h"
#include "protocol/wire/frame_cutter.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

// Serves all clients that connect to its ports. `Client` is a connection, with what the service stores about
// that client.
template <class Client>
class Service : public ServicePorts {
 public:
  using ServicePorts::ServicePorts;
  virtual ~Service() = default;

  void Update(double seconds) {
    for (auto& [socket, entrance] : Admit(seconds)) {
      clients.emplace_back(std::move(socket)).entrance = entrance;
      OnConnect(clients.back());
    }
    clients.remove_if([this, seconds](Client& client) {
      if (client.Flush(seconds)) return false;
      RunGuarded("the end of a connection", [&] { OnDisconnect(client); });
      return true;
    });
    for (Client& client : clients) Serve(client, client.Take(), seconds);
    Tick(seconds);
  }

 protected:
  virtual void OnConnect(Client&) {}
  virtual void Serve(Client& client, ByteView arrived, double seconds) = 0;
  virtual void OnDisconnect(Client&) {} // called when the connection has ended
  virtual void Tick(double /*seconds*/) {}

  std::list<Client> clients;
};

inline SOCKADDR_INET LoopbackAddress(std::uint16_t port) {
  return {.port = {static_cast<std::uint8_t>(port >> 8), static_cast<std::uint8_t>(port)},
          .address = {127, 0, 0, 1},
          .hostName = {}};
}

struct GameProtocol {
  using RequestId = WorldMap_CM_Protocol;
  using ReplyId = WorldMap_SM_Protocol;
  using Request = RequestPacket;
  using Reply = ReceivePacket;
  using Error = Receive_Error;
};

struct ChatProtocol {
  using RequestId = Chat_CM_Protocol;
  using ReplyId = Chat_SM_Protocol;
  using Request = ChatRequestPacket;
  using Reply = ChatReceivePacket;
  using Error = CHAT::Receive_Error;
};

// Connection of a client that sends messages. Its stage says how far the client has come, and so which
// requests the service accepts.
template <class Stages>
struct MessageClient : ClientConnection {
  using ClientConnection::ClientConnection;
  using Stage = Stages;

  Stage stage{};
  FrameCutter cutter;
  double sinceKeepAlive = 0;
};

// A service that exchanges messages. Each handler belongs to one stage: a request that comes in another stage
// is logged and ignored.
template <class Client, class Protocol>
class MessageService : public Service<Client> {
 public:
  using Service<Client>::Service;

  static constexpr double keepAliveInterval = 10;
  e_Server_Mode edition = e_Server_Mode::GLOBAL; // the clients' edition; messages and prices depend on it

  // Returns how often clients have sent this request, all of them together.
  int TimesReceived(Protocol::RequestId id) const { return received.contains(id) ? received.at(id) : 0; }

 protected:
  using RequestId = Protocol::RequestId;
  using ReplyId = Protocol::ReplyId;

  template <class Owner, class Request>
  void On(Client::Stage stage, RequestId id, void (Owner::*handle)(Client&, const Request&)) {
    Listen<Request>(stage, id, std::bind_front(handle, static_cast<Owner*>(this)));
  }
  template <class Request>
  void Listen(Client::Stage stage, RequestId id, std::function<void(Client&, const Request&)> handle) {
    if (handlers.contains({stage, id})) LogError("{} has two handlers", NameOf(id));
    handlers[{stage, id}] = [this, id, handle](Client& client, ByteView message) {
      Request request = EmptyRequest<Request>(id);
      if (!Decode(request, message, edition)) return LogError("Dropped a {} that is too short", NameOf(id));
      handle(client, request);
    };
  }

  void Send(Client& client, Protocol::Reply& reply) {
    const std::string name = NameOf(reply.protocol);
    auto bytes = Encode(reply, edition);
    if (!bytes) return LogError("Can't send {}: a value doesn't fit into the message", name);
    this->Answer(client, name, std::move(*bytes), PACKETHEADER::size);
  }
  void Send(Client& client, Protocol::Reply&& reply) { Send(client, reply); }
  // Sends a message without fields.
  void Send(Client& client, ReplyId id) {
    typename Protocol::Reply reply(id);
    Send(client, reply);
  }
  template <class Code>
  void Refuse(Client& client, const Protocol::Request& request, Code code) {
    typename Protocol::Error error(ReplyId::SM_ERROR);
    error.packetID = static_cast<std::uint32_t>(request.protocol);
    error.errorCode = static_cast<std::uint16_t>(code);
    Send(client, error);
  }

  virtual void Receive(Client& client, ByteView message) {
    const RequestId id{MessageId(message)};
    if (id == RequestId::CM_SYS_KEEPALIVE) return;
    ++received[id];
    const auto handler = handlers.find({client.stage, id});
    if (handler == handlers.end())
      return LogWarning("Dropped {}: nothing handles it at this stage of the connection", NameOf(id));
    if (this->Denies(NameOf(id))) {
      LogInformation("Simulated fault: {} is denied", NameOf(id));
      return Refuse(client, typename Protocol::Request(id), Refusal::NotHere);
    }
    // An exception in a handler only ends this request, not the server.
    bool isHandled = false;
    RunGuarded(NameOf(id), [&] {
      handler->second(client, message);
      isHandled = true;
    });
    if (!isHandled) Refuse(client, typename Protocol::Request(id), Refusal::NotNow);
  }
  // Runs at each update for each client.
  virtual void UpdateClient(Client&, double /*seconds*/) {}

 private:
  // Some requests have a fixed id and set it themselves.
  template <class Request>
  static Request EmptyRequest(RequestId id) {
    if constexpr (std::constructible_from<Request, RequestId>) {
      return Request(id);
    } else {
      return Request();
    }
  }

  void Serve(Client& client, ByteView arrived, double seconds) final {
    for (const auto& message : client.cutter.Add(arrived)) {
      if (!client.IsClosing()) Receive(client, message);
    }
    if (!client.cutter.Fault().empty()) client.Close();
    if (client.IsClosing()) return;
    UpdateClient(client, seconds);
    client.sinceKeepAlive += seconds;
    if (client.sinceKeepAlive < keepAliveInterval) return;
    client.sinceKeepAlive = 0;
    Send(client, ReplyId::SM_SYS_KEEPALIVE);
  }

  std::map<std::pair<typename Client::Stage, RequestId>, std::function<void(Client&, ByteView)>> handlers;
  std::map<RequestId, int> received;
};

} // namespace practice
