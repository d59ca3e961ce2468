#pragma once
#include <functional>
#include <memory>
#include <string_view>

#include "engine/scene/component.h"
#include "protocol/wire/chat_packet.h"

template <class T>
class Kind;

// Sends and receives messages over the chat connection.
class Chat_PacketManager : public Component {
 public:
  using ChatPacketProcess = std::function<void(const std::shared_ptr<ChatReceivePacket>&)>;

  static inline Ref<Chat_PacketManager> instance;

  static void Describe(Kind<Chat_PacketManager>&) {}
  void OnCreate() override { instance = *this; }

  // Connects to the chat server that the game server has named.
  void ChatJoin();
  // Tells the player if there is no connection, and drops the request.
  void SendPacket(ChatRequestPacket& request);
  void SendPacket(ChatRequestPacket&& request) { SendPacket(request); }
  void SendAccountCheckinRequest(Chat_CM_Protocol checkin);

  void SetPacketProcess(ChatPacketProcess handler) { chatPacketProcess = std::move(handler); }
  void SetPacket(const std::shared_ptr<ChatReceivePacket>& packet);
  void OnDisconnected(std::string_view reason);

 private:
  Routine Rejoin();

  ChatPacketProcess chatPacketProcess;
  RoutineHandle rejoining;
};

// Does nothing if there is no chat.
void SendToChat(ChatRequestPacket&& request);
