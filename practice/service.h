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

// Serves all who come through its door. A Guest is a Link with what the service knows of it.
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
  virtual void SeeOff(Guest&) {} // its connection is over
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

// How far a guest has come is one of its service's stages; it begins at the first.
template <class Stages>
struct MessageGuest : Link {
  using Link::Link;
  using Stage = Stages;

  Stage stage{};
  FrameCutter cutter;
  double sinceKeepAlive = 0;
};

// A service that speaks in messages. Each request has its stage: before and after, it isn't heard.
template <class Guest, class Protocol>
class MessageService : public Service<Guest> {
 public:
  using Service<Guest>::Service;

  static constexpr double keepAliveInterval = 10;
  e_Server_Mode edition = e_Server_Mode::GLOBAL; // of its clients: messages and prices differ by it

  // From all guests together.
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
  // A message that is only its id.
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
    // An exception ends this request, not the server for everybody.
    bool isHandled = false;
    RunGuarded(NameOf(id), [&] {
      handler->second(guest, message);
      isHandled = true;
    });
    if (!isHandled) Refuse(guest, typename Protocol::Request(id), Refusal::NotNow);
  }
  // What happens without being asked for.
  virtual void Attend(Guest&, double /*seconds*/) {}

 private:
  // Some requests know their id themselves.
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
