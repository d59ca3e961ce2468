// Handling of a lost connection to the game server.
#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/base/game_time.h"
#include "net/client_network.h"
#include "net/connection_hooks.h"
#include "net/game_server.h"
#include "net/world_map_packet_manager.h"
#include "protocol/account/session.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"

namespace {

constexpr int mostTries = 3;
constexpr double secondsBetweenTries = 2;
constexpr double secondsForFirstAnswer = 1;

} // namespace

void WorldMap_PacketManager::StartKeepAlive() {
  StopKeepAlive();
  keepAlive = StartRoutine(CheckKeepAlive());
}

Routine WorldMap_PacketManager::CheckKeepAlive() {
  while (true) {
    co_await Until([this] {
      // The client expected this disconnect, but hasn't connected to a new server since. Treat that as
      // silence.
      return (GameServer().IsConnect() || GameServer().isDisconnected) && !IsJoining() &&
             Time().unscaledTime - keepAliveTime > maxKeepAliveTime;
    });
    LogMgr::LogWarning(LogEnum::Default, "KeepAliveCheck : the server has been silent for {} seconds",
                       maxKeepAliveTime);
    Reconnect();
  }
}

void WorldMap_PacketManager::OnDisconnected(std::string_view reason) {
  LogMgr::LogWarning(LogEnum::Default, "The game connection has ended: {}", reason);
  if (!sendCheckout && !IsJoining()) Reconnect();
}

void WorldMap_PacketManager::Reconnect() {
  if (isReconnectPopup) return;
  isReconnectPopup = true;
  ClientNetwork::Instance().WorldMap_Disconnect();
  AskToReconnect();
}

void WorldMap_PacketManager::DefaultReconnect() {
  isReconnectPopup = false;
  sendCheckout = false;
  CommonMethod::CreateEventOpenTooltip_Manual(Text("IDS_System_Chat_Notice_003"));
  reconnecting.Stop();
  reconnecting = StartRoutine(TryToReconnect());
}

Routine WorldMap_PacketManager::TryToReconnect() {
  UncoverScene();
  bool connected = GameServer().IsConnect();
  for (int tries = 0; tries < mostTries && !connected; ++tries) {
    if (tries > 0) co_await RealSeconds(secondsBetweenTries);
    GameServer().Rejoin();
    co_await Until([] { return GameServer().IsConnect() || GameServer().isDisconnected; });
    connected = !GameServer().isDisconnected;
  }
  CommonMethod::CreateEventCloseTooltip_Manual();
  keepAliveTime = Time().unscaledTime;
  if (connected) co_return;
  LogMgr::LogError(LogEnum::Default, "The game server can't be reached: given up after {} tries", mostTries);
  GameServer().Disconnect(); // or the client would try to reconnect after the program's next pause
  GoTitle();
}

void WorldMap_PacketManager::OnPause(bool paused) {
  applicationReload.Stop();
  if (!paused) applicationReload = StartRoutine(ApplicationReload());
}

// Called after a pause of the program. If the connection was lost meanwhile, sending a message shows it.
Routine WorldMap_PacketManager::ApplicationReload() {
  SendPacket(Request_KeepAlive(WorldMap_CM_Protocol::CM_SYS_KEEPALIVE));
  co_await RealSeconds(secondsForFirstAnswer);
  keepAliveTime = Time().unscaledTime;
  if (GameServer().isDisconnected && !sendCheckout && !isReconnectPopup) DefaultReconnect();
}

void WorldMap_PacketManager::StopApplicationReload() {
  applicationReload.Stop();
}

void WorldMap_PacketManager::StopJoining() {
  if (reconnecting.Running()) CommonMethod::CreateEventCloseTooltip_Manual();
  reconnecting.Stop();
  applicationReload.Stop();
  moving.Stop();
}

void WorldMap_PacketManager::UpdateReconnectState(bool success, bool isReconnect) {
  if (!success) return GoToLogin();
  GameServer().isReconnect = isReconnect;
}

void WorldMap_PacketManager::GoTitle() {
  StopKeepAlive();
  isReconnectPopup = true; // the server disconnects next; don't ask the player to reconnect
  packetProcessLock = true; // drop late messages, or they could change the scene behind the popup
  TellServerUnreachable();
}

void WorldMap_PacketManager::GoToLogin() {
  isReconnectPopup = false;
  LoadSignIn();
  ClientNetwork::Instance().WorldMap_Disconnect();
  ClientNetwork::Instance().chat.Disconnect(); // or the chat would reconnect for ever with an invalid token
  StopAllRoutines();
  instance = {};
  Remove();
}
