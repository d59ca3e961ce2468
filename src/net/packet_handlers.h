#pragma once
#include <functional>
#include <initializer_list>
#include <unordered_map>

#include "protocol/wire/packet.h"

// Which function handles which message in a scene. Each family of messages adds its own.
class PacketHandlers {
 public:
  template <class Message>
  void On(std::initializer_list<WorldMap_SM_Protocol> ids, std::function<void(const Message&)> handle) {
    for (const auto id : ids) {
      handlers[id] = [handle](const ReceivePacket& packet) {
        if (const auto* message = dynamic_cast<const Message*>(&packet)) handle(*message);
      };
    }
  }

  // False when nothing handles messages of its id.
  bool Handle(const ReceivePacket& packet) const {
    const auto handler = handlers.find(packet.protocol);
    if (handler == handlers.end()) return false;
    handler->second(packet);
    return true;
  }

 private:
  std::unordered_map<WorldMap_SM_Protocol, std::function<void(const ReceivePacket&)>> handlers;
};
