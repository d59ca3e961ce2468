#pragma once
#include <concepts>
#include <functional>
#include <initializer_list>
#include <memory>
#include <unordered_map>

#include "protocol/wire/packet.h"

// Which function handles which message in a scene. Each family of messages adds its own.
class PacketHandlers {
 public:
  using Ids = std::initializer_list<WorldMap_SM_Protocol>;

  // What all families have added for town and for field, and what any other scene hears when it has no
  // handler of its own.
  static const PacketHandlers& OfTown();
  static const PacketHandlers& OfField();
  static const PacketHandlers& OfAnyScene();

  // The function takes the message, or its shared pointer if it keeps it or hands it on. An id whose messages
  // are of another class is a logged error, as is a second function for one, where the first stays.
  template <class Message, class Function>
  void On(Ids ids, Function handle) {
    const auto isMessage = [](const ReceivePacket& packet) {
      return dynamic_cast<const Message*>(&packet) != nullptr;
    };
    CheckClass(ids, isMessage);
    Add(ids, [handle](const std::shared_ptr<ReceivePacket>& packet) {
      const auto message = std::dynamic_pointer_cast<Message>(packet);
      if (!message) return;
      if constexpr (std::invocable<Function, const Message&>) {
        handle(*message);
      } else {
        handle(message);
      }
    });
  }
  // These are known, and ask for nothing.
  void Ignore(Ids ids);

  // False when nothing handles messages of its id.
  bool Handle(const std::shared_ptr<ReceivePacket>& packet) const;

 private:
  using Handler = std::function<void(const std::shared_ptr<ReceivePacket>&)>;
  void Add(Ids ids, const Handler& handler);
  static void CheckClass(Ids ids, bool (*isMessage)(const ReceivePacket&));

  std::unordered_map<WorldMap_SM_Protocol, Handler> handlers;
};

// Makes a family's handlers known, from the family's own file:
//   const PacketFamily guild(PacketFamily::Everywhere, AddGuildHandlers);
// What the player has changes in every scene, so what keeps it belongs everywhere: lobbies and stages too.
struct PacketFamily {
  enum Where { Town, Field, TownAndField, Everywhere };
  PacketFamily(Where where, std::function<void(PacketHandlers&)> add);
};
