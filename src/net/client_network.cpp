/*
 * Owns the connections to the game server and the chat server, and passes on what they have
 * received once per frame. HandOn decodes each message and gives it to the connection's manager,
 * then reports the end of the connection if there is one. The managers may be absent; what arrives
 * for them is then dropped.
 */
#include "net/client_network.h"

#include "core/helpers/lasting_instance.h"
#include "engine/base/handlers.h"
#include "net/chat_packet_manager.h"
#include "net/game_server.h"
#include "net/packet_encoder.h"
#include "net/world_map_packet_manager.h"

COMPONENT(ClientNetwork);

namespace {

template <class Manager, class Reply>
void HandOn(ServerConnector& connector, Reply (*read)(std::span<const std::uint8_t>)) {
  // Remembered so that the loop notices if a handler connects elsewhere. The remaining messages
  // then come from the old server and are dropped.
  const int connection = connector.Connection();
  for (const auto& message : connector.TakeMessages()) {
    // If one message can't be handled, still handle the others.
    RunGuarded("a server's message", [&] {
      const auto reply = read(message);
      if (reply && Manager::instance) Manager::instance->SetPacket(reply);
    });
    if (connector.Connection() != connection) return; // the handler has moved to another server
  }
  // Asked for last, so that messages received before the connection ended are still handled first.
  const auto reason = connector.TakeEnd();
  if (reason && Manager::instance) Manager::instance->OnDisconnected(*reason);
}

} // namespace

ClientNetwork& ClientNetwork::Instance() {
  return LastingInstance<ClientNetwork>("ClientNetwork");
}

ServerConnector& GameServer() {
  return ClientNetwork::Instance().worldMap;
}

void ClientNetwork::Describe(Kind<ClientNetwork>& kind) {
  kind.Order(-1000); // runs first in each frame, so that all others see the new data
}

void ClientNetwork::OnFrame() {
  HandOn<WorldMap_PacketManager>(worldMap, Packet_Encoder::GetPackets);
  HandOn<Chat_PacketManager>(chat, Packet_Encoder::GetChatPackets);
}

void ClientNetwork::OnQuit() {
  worldMap.Disconnect();
  chat.Disconnect();
}

void ClientNetwork::WorldMap_Disconnect() {
  // Stop joining before the connection is closed.
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->StopJoining();
  worldMap.Disconnect();
}

// Clearing `isDisconnected` also cancels the chat's pending rejoin, which checks this flag after
// its wait.
void ClientNetwork::ResetReconnect() {
  worldMap.isDisconnected = worldMap.isReconnect = false;
  chat.isDisconnected = chat.isReconnect = false;
}

void ClientNetwork::OnLoginSuccessToQuickSDK(QuickSDKUser user) {
  userInfoForQuickSDK = std::move(user);
}
