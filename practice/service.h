#pragma once
#include <functional>
#include <list>
#include <map>

#include "engine/base/handlers.h"
#include "engine/base/log.h"
#include "practice/door.h"
#include "practice/realm.h"
#include "protocol/account/session.h"
#include "protocol/social/chat.h"
#include "protocol/wire/frame_cutter.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

// Serves all clients that connect to its ports. `Guest` is a connection, with what the service stores about
// that client.
template <class Guest>
class Service : public Door {
 public:
  using Door::Door;
  virtual ~Service() = default;

  void Update(double seconds) {
    for (auto& [socket, entrance] : Admit(seconds)) {
      guests.emplace_back(std::move(socket)).entrance = entrance;
      Greet(guests.back());
    }
    guests.remove_if([this, seconds](Guest& guest) {
      if (guest.Flush(seconds)) return false;
      SeeOff(guest);
      return true;
    });
    for (Guest& guest : guests) Serve(guest, guest.Take(), seconds);
    LetTimePass(seconds);
  }

 protected:
  virtual void Greet(Guest&) {}
  virtual void Serve(Guest& guest, ByteView arrived, double seconds) = 0;
  virtual void SeeOff(Guest&) {} // called when the connection has ended
  virtual void LetTimePass(double /*seconds*/) {}

  std::list<Guest> guests;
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
struct MessageGuest : Link {
  using Link::Link;
  using Stage = Stages;

  Stage stage{};
  FrameCutter cutter;
  double sinceKeepAlive = 0;
};

// A service that exchanges messages. Each handler belongs to one stage: a request that comes in another stage
// is logged and ignored.
template <class Guest, class Protocol>
class MessageService : public Service<Guest> {
 public:
  using Service<Guest>::Service;

  static constexpr double keepAliveInterval = 10;
  e_Server_Mode edition = e_Server_Mode::GLOBAL; // of the clients; messages and prices depend on it

  // Returns how often clients have sent this request, all of them together.
  int TimesHeard(Protocol::RequestId id) const { return heard.contains(id) ? heard.at(id) : 0; }

 protected:
  using RequestId = Protocol::RequestId;
  using ReplyId = Protocol::ReplyId;

  template <class Owner, class Request>
  void On(Guest::Stage stage, RequestId id, void (Owner::*handle)(Guest&, const Request&)) {
    Listen<Request>(stage, id, std::bind_front(handle, static_cast<Owner*>(this)));
  }
  template <class Request>
  void Listen(Guest::Stage stage, RequestId id, std::function<void(Guest&, const Request&)> handle) {
    if (handlers.contains({stage, id})) LogError("Two handlers answer a {}", NameOf(id));
    handlers[{stage, id}] = [this, id, handle](Guest& guest, ByteView message) {
      Request request = EmptyRequest<Request>(id);
      if (!Decode(request, message, edition)) return LogError("Dropped a {} that is too short", NameOf(id));
      handle(guest, request);
    };
  }

  void Send(Guest& guest, Protocol::Reply& reply) {
    const std::string name = NameOf(reply.protocol);
    auto bytes = Encode(reply, edition);
    if (!bytes) return LogError("A {} can't hold what it was given", name);
    this->Answer(guest, name, std::move(*bytes), PACKETHEADER::size);
  }
  void Send(Guest& guest, Protocol::Reply&& reply) { Send(guest, reply); }
  // Sends a message without fields.
  void Send(Guest& guest, ReplyId id) {
    typename Protocol::Reply reply(id);
    Send(guest, reply);
  }
  template <class Code>
  void Refuse(Guest& guest, const Protocol::Request& request, Code code) {
    typename Protocol::Error error(ReplyId::SM_ERROR);
    error.packetID = static_cast<std::uint32_t>(request.protocol);
    error.errorCode = static_cast<std::uint16_t>(code);
    Send(guest, error);
  }

  virtual void Receive(Guest& guest, ByteView message) {
    const RequestId id{MessageId(message)};
    if (id == RequestId::CM_SYS_KEEPALIVE) return;
    ++heard[id];
    const auto handler = handlers.find({guest.stage, id});
    if (handler == handlers.end()) return LogWarning("Nothing answers a {} here and now", NameOf(id));
    if (this->Denies(NameOf(id))) {
      LogInformation("{} is denied, as asked for", NameOf(id));
      return Refuse(guest, typename Protocol::Request(id), Refusal::NotHere);
    }
    // An exception in a handler only ends this request, not the server.
    bool isHandled = false;
    RunGuarded(NameOf(id), [&] {
      handler->second(guest, message);
      isHandled = true;
    });
    if (!isHandled) Refuse(guest, typename Protocol::Request(id), Refusal::NotNow);
  }
  // Runs at each update for each client.
  virtual void Attend(Guest&, double /*seconds*/) {}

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

  void Serve(Guest& guest, ByteView arrived, double seconds) final {
    for (const auto& message : guest.cutter.Add(arrived)) {
      if (!guest.IsClosing()) Receive(guest, message);
    }
    if (!guest.cutter.Fault().empty()) guest.Close();
    if (guest.IsClosing()) return;
    Attend(guest, seconds);
    guest.sinceKeepAlive += seconds;
    if (guest.sinceKeepAlive < keepAliveInterval) return;
    guest.sinceKeepAlive = 0;
    Send(guest, ReplyId::SM_SYS_KEEPALIVE);
  }

  std::map<std::pair<typename Guest::Stage, RequestId>, std::function<void(Guest&, ByteView)>> handlers;
  std::map<RequestId, int> heard;
};

} // namespace practice
