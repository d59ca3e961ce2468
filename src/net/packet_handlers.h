#pragma once
#include <concepts>
#include <functional>
#include <initializer_list>
#include <memory>
#include <unordered_map>

#include "protocol/wire/packet.h"

// The functions that handle received messages in a scene. Each family of messages adds its own functions.
class PacketHandlers {
 public:
  using Ids = std::initializer_list<WorldMap_SM_Protocol>;

  // Return the handlers that the families have added for towns, for fields, and for all scenes. Other scenes
  // use OfAnyScene for messages without a handler of their own.
  static const PacketHandlers& OfTown();
  static const PacketHandlers& OfField();
  static const PacketHandlers& OfAnyScene();

  // `handle` takes the message, or a shared pointer if it stores the message or passes it on. Logs an error
  // if the class doesn't fit the id, or if the id already has a handler; the first one stays.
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
  // Registers messages that need no handling.
  void Ignore(Ids ids);

  // Returns false if the message's id has no handler.
  bool Handle(const std::shared_ptr<ReceivePacket>& packet) const;

 private:
  using Handler = std::function<void(const std::shared_ptr<ReceivePacket>&)>;
  void Add(Ids ids, const Handler& handler);
  static void CheckClass(Ids ids, bool (*isMessage)(const ReceivePacket&));

  std::unordered_map<WorldMap_SM_Protocol, Handler> handlers;
};

// Registers the handlers of a family of messages. Define it in the family's own source file:
//   const PacketFamily guild(PacketFamily::Everywhere, AddGuildHandlers);
// Use `Everywhere` for messages that change the player's data, because those can arrive in every scene, even
// in a lobby or a stage.
struct PacketFamily {
  enum Where { Town, Field, TownAndField, Everywhere };
  PacketFamily(Where where, std::function<void(PacketHandlers&)> add);
};
