/*
 * Sends requests to the chat server, hands its messages to one replaceable handler, and rejoins
 * after the connection ends. After ChatJoin has connected, a check-in sends the account and
 * session token in an enciphered frame, while other requests go through SendPacket. ClientNetwork
 * delivers incoming packets to SetPacket and the end of a connection to OnDisconnected, which
 * starts the delayed rejoin.
 */
#include "net/chat_packet_manager.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_setting.h"
#include "engine/scene/object.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/packet_encoder.h"
#include "protocol/social/chat.h"
#include "protocol/wire/enciphered_frame.h"
#include "tables/local_text.h"

COMPONENT(Chat_PacketManager);

namespace {

// Seconds between the end of the connection and the attempt to rejoin.
constexpr double rejoinInterval = 5;

ServerConnector& ChatServer() {
  return ClientNetwork::Instance().chat;
}

// Tells the player if there is no connection.
bool HasConnection() {
  if (ChatServer().IsConnect()) return true;
  CommonMethod::CreateEventOpenSystemNotice(Text("IDS_Chat_ServerNotConnect"));
  return false;
}

} // namespace

void Chat_PacketManager::ChatJoin() {
  const NetworkManager& network = NetworkManager::instance();
  ChatServer().Join(network.mobileChatIP, network.chatPort);
}

void Chat_PacketManager::SendPacket(ChatRequestPacket& request) {
  if (!HasConnection()) return;
  // A request that can't be encoded is dropped without a notice.
  if (auto bytes = Packet_Encoder::GetBytes(request)) ChatServer().Send(std::move(*bytes));
}

void Chat_PacketManager::SendAccountCheckinRequest(Chat_CM_Protocol checkin) {
  const SessionEntity& session = NetworkManager::instance().sessionEntity;
  // A token of 0 counts as no session, so the player is told and nothing is sent.
  if (session.tokenId == 0) {
    CommonMethod::CreateEventOpenSystemNotice(Text("IDS_System_CheckInFail"));
    return;
  }
  if (!HasConnection()) return;
  CHAT::Request_AccountCheckIn request(checkin);
  request.accountID = session.accountIdx;
  request.tokenID = session.tokenId;
  // Reads and clears the flag in one step, so that only the first check-in after a reconnect
  // reports it. This comes after the connection check, or a failed attempt would use up the flag.
  request.reconnect = std::exchange(ChatServer().isReconnect, false);
  const auto bytes = Packet_Encoder::GetBytes(request);
  auto frame = EncipherFrame(GameSetting::GetInstance().chatPublicKey, *bytes);
  if (!frame)
    return LogMgr::LogError(LogEnum::Default,
                            "Can't sign in to the chat: its server's public key is missing or invalid");
  ChatServer().Send(std::move(*frame));
}

void Chat_PacketManager::SetPacket(const std::shared_ptr<ChatReceivePacket>& packet) {
  // Copied, because the handler may install another one while it runs.
  const ChatPacketProcess handler = chatPacketProcess;
  // Without a handler, the packet is dropped.
  if (handler) handler(packet);
}

void Chat_PacketManager::OnDisconnected(std::string_view reason) {
  LogMgr::LogWarning(LogEnum::Default, "The chat connection has ended: {}", reason);
  // Stop the earlier wait, so that only one is pending. If the connection ends at 100 s and again
  // at 103 s, the attempt comes at 108 s, not at 105 s as well.
  rejoining.Stop();
  rejoining = StartRoutine(Rejoin());
}

Routine Chat_PacketManager::Rejoin() {
  co_await RealSeconds(rejoinInterval);
  // Check again after the wait, because ResetReconnect may have cleared the flag in the meantime.
  if (ChatServer().isDisconnected) ChatServer().Rejoin();
}

void SendToChat(ChatRequestPacket&& request) {
  if (Chat_PacketManager::instance) Chat_PacketManager::instance->SendPacket(request);
}
