#pragma once
#include "engine/base/ref.h"
#include "net/packet_handlers.h"

// Whom the handlers of town and field tell of a message. Each of them may be missing.
class CommonHero;
class WorldMap_PC_Controller;
class WorldMap_PC_LobbyController;
class WorldMap_PlayerManager;

Ref<WorldMap_PC_LobbyController> TownHero(); // the player's own
Ref<WorldMap_PC_LobbyController> TownHero(std::uint32_t objectID);
Ref<WorldMap_PC_Controller> FieldHero();
// The player's own in either; none elsewhere. Good for this call only.
CommonHero* WorldHero();
Ref<WorldMap_PlayerManager> FieldPlayers();

// Hands each message of that id to an operation of the class's instance, while there is one.
template <class Message, class Receiver>
void Forward(PacketHandlers& handlers, WorldMap_SM_Protocol id, void (Receiver::*operation)(const Message&)) {
  handlers.On<Message>({id}, [operation](const Message& message) {
    if (Receiver::instance) (*Receiver::instance.*operation)(message);
  });
}
