// Moving from one game server to another.
#include <charconv>

#include "core/events/notices.h"
#include "engine/base/game_time.h"
#include "net/client_network.h"
#include "net/connection_hooks.h"
#include "net/game_server.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "protocol/account/session.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"

using enum WorldMap_CM_Protocol;

namespace {

// seconds that the old server gets to store the account
constexpr double checkoutSeconds = 0.5;

WorldMap_CM_Protocol CheckOutOf(bool lobby) {
  return lobby ? LOBBY_CM_ACCOUNT_CHECKOUT : FIELD_CM_ACCOUNT_CHECKOUT;
}

// Fills in the fields that both check-in requests share; WebLobbyCheckIn adds its dungeonType
// afterwards. The session is read at the time of the call, so the account and the token must be
// stored before.
template <class Request>
Request CheckInRequest(WorldMap_CM_Protocol checkin) {
  const SessionEntity& session = NetworkManager::instance().sessionEntity;
  Request request(checkin);
  request.accountID = session.accountIdx;
  request.tokenKey = session.tokenId;
  request.reconnect = GameServer().isReconnect;
  return request;
}

} // namespace

void WorldMap_PacketManager::init() {
  NetworkManager& network = NetworkManager::instance();
  std::string_view address = network.url();
  // The scheme has to go first, or the search for the port would find the colon in "http:".
  if (const auto scheme = address.find("://"); scheme != address.npos) address.remove_prefix(scheme + 3);
  // Without a colon, find returns npos. The minimum turns that into the text's length, so the host
  // is the whole text and the range for the port is empty.
  const auto colon = std::min(address.find(':'), address.size());
  // from_chars leaves this 0 if it finds no digits.
  int port = 0;
  std::from_chars(address.data() + std::min(colon + 1, address.size()), address.data() + address.size(),
                  port);
  network.SetWorldServer(std::string(address.substr(0, colon)), port);
  SetPacketProcess_Force({});
  StopKeepAlive(); // the sign-in server sends nothing while the player decides
  Join(network.mobileWorldMapIP, network.worldMap_Lobby_Port);
}

// Ends the old connection before it resets the flags and the keep-alive time, so the new
// connection starts with none of the old one's state.
void WorldMap_PacketManager::Join(const std::string& ip, int port) {
  ClientNetwork::Instance().WorldMap_Disconnect();
  sendCheckout = false;
  isReconnectPopup = false;
  keepAliveTime = Time().unscaledTime;
  ClientNetwork::Instance().JoinWorldMap(ip, port);
}

// Reads the address when it is called. LeaveAndJoin gets here only after its wait, so an address
// that was changed in the meantime counts.
void WorldMap_PacketManager::Connect() {
  const NetworkManager& network = NetworkManager::instance();
  Join(network.mobileWorldMapIP, network.worldMap_Lobby_Port);
  StartKeepAlive();
}

// Sets the flag before sending; Join clears it again for the next connection.
void WorldMap_PacketManager::CheckOut(WorldMap_CM_Protocol checkout) {
  sendCheckout = true;
  SendPacket(Request_AccountCheckOut(checkout));
}

void WorldMap_PacketManager::Disconnect() {
  // Must come first, since the checkout needs the connection that the next line closes.
  CheckOut(CheckOutOf(isLobby));
  ClientNetwork::Instance().WorldMap_Disconnect();
  StopKeepAlive();
}

void WorldMap_PacketManager::DisconnectAndConnect() {
  Connect(); // leaves the old server first
}

// Sends no checkout, unlike Disconnect, and only stores the new server's address. Joining that
// server is left to a later call.
void WorldMap_PacketManager::RegionWarpDisconnect(const std::string& ip, int port) {
  Install({});
  NetworkManager::instance().SetWorldServer(ip, port);
  ClientNetwork::Instance().WorldMap_Disconnect();
  StopKeepAlive();
}

void WorldMap_PacketManager::DelayDisconnectAndJoin(WorldMap_CM_Protocol checkout) {
  // Both kinds of move share this routine. A move that is still waiting is stopped, or it would
  // join its own server after the newer move had begun.
  moving.Stop();
  moving = StartRoutine(LeaveAndJoin(checkout));
}

Routine WorldMap_PacketManager::LeaveAndJoin(WorldMap_CM_Protocol checkout) {
  CheckOut(checkout);
  // The connection stays open during the wait. Joining at once would close it before the old
  // server had its time to store the account.
  co_await RealSeconds(checkoutSeconds);
  DisconnectAndConnect();
}

void WorldMap_PacketManager::ChangeSingleMode(SingleDungeonType type, bool fromLobby) {
  // Also stops a waiting DelayDisconnectAndJoin, so that only the latest move ends in a join.
  moving.Stop();
  moving = StartRoutine(EnterSingleMode(type, CheckOutOf(fromLobby)));
}

Routine WorldMap_PacketManager::EnterSingleMode(SingleDungeonType type, WorldMap_CM_Protocol checkout) {
  CheckOut(checkout);
  co_await RealSeconds(checkoutSeconds);
  // Installed after the wait, so that what the old server still sends goes to the previous
  // handler, and before Join, so that the new server's first packet finds this one.
  Install([](const auto& packet) { HandleSinglePlayPacket(packet); });
  EnterSinglePlay(type);
  const NetworkManager& network = NetworkManager::instance();
  Join(network.mainLobbySeverIP, network.mainLobbyServerPort);
}

void WorldMap_PacketManager::SendAccountCheckIn(WorldMap_CM_Protocol checkin) {
  // Token 0 means that the account isn't signed in. The player gets a notice and nothing is sent.
  if (NetworkManager::instance().sessionEntity.tokenId == 0)
    return CommonMethod::CreateEventOpenSystemNotice(Text("IDS_System_CheckInFail"));
  SendPacket(CheckInRequest<Request_AccountCheckIn>(checkin));
}

void WorldMap_PacketManager::WebLobbyCheckIn(WorldMap_CM_Protocol checkin, int dungeonType) {
  auto request = CheckInRequest<Request_WEBLobby_CheckIn>(checkin);
  // The field has one byte, so the value must be between 0 and 255; 256 would become 0.
  request.dungeonType = static_cast<std::uint8_t>(dungeonType);
  SendPacket(request);
}
