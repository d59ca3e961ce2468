#pragma once
#include "engine/base/ref.h"
#include "net/packet_handlers.h"

// Objects to which the handlers of towns and fields pass messages. Each function may return null.
class CommonHero;
class SceneObject;
class WorldMap_PC_Controller;
class WorldMap_PC_LobbyController;
class WorldMap_PlayerManager;

Ref<WorldMap_PC_LobbyController> TownHero(); // the player's own
Ref<WorldMap_PC_LobbyController> TownHero(std::uint32_t objectID);
Ref<WorldMap_PC_Controller> FieldHero();
// Returns the player's own hero in a town or a field, or else null. Don't store the pointer.
CommonHero* WorldHero();
Ref<WorldMap_PlayerManager> FieldPlayers();
Ref<SceneObject> PlayerObject(std::uint32_t objectID); // any player in the town or field

// Passes each message with that id to an operation of `Receiver::instance`, if there is one.
template <class Message, class Receiver>
void Forward(PacketHandlers& handlers, WorldMap_SM_Protocol id, void (Receiver::*operation)(const Message&)) {
  handlers.On<Message>({id}, [operation](const Message& message) {
    if (Receiver::instance) std::invoke(operation, *Receiver::instance, message);
  });
}
