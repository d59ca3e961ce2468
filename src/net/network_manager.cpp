/*
 * Keeps the server addresses and session data in one lasting object, and measures the round trip
 * to the game server. On creation it loads the sign-in address, makes sure that the chat packet
 * manager sits on the same object, and starts the ping loop.
 */
#include "net/network_manager.h"

#include "core/events/device_info_event.h"
#include "core/events/event_manager.h"
#include "core/helpers/lasting_instance.h"
#include "core/settings/game_setting.h"
#include "net/chat_packet_manager.h"
#include "net/game_server.h"
#include "tables/hard_core.h"

COMPONENT(NetworkManager);

namespace {

constexpr double pingInterval = 10;

// Assigned during static initialization. The answer follows `worldType` at the time of each call,
// and is false for `HardCoreKW`.
[[maybe_unused]] const auto answersForTables = isInHardCoreWorld = [] {
  return NetworkManager::instance().worldType == NetworkManager::WorldType::HardCore;
};

void ReportPing(std::optional<std::chrono::milliseconds> time) {
  // Without a measured time, listeners get -1.
  EventManager::instance().PostEvent(eEventMainKey::EMK_DEVICE_INFO, DeviceInfoEvent::ping,
                                     time ? static_cast<int>(time->count()) : -1);
}

} // namespace

NetworkManager& NetworkManager::instance() {
  return LastingInstance<NetworkManager>("NetworkManager");
}

void NetworkManager::Describe(Kind<NetworkManager>& kind) {
  kind.Member("UseNetwork", &NetworkManager::UseNetwork);
}

void NetworkManager::OnCreate() {
  SetConnectUrl();
  Object().GetOrAdd<Chat_PacketManager>();
  StartRoutine(CheckPing());
}

void NetworkManager::SetConnectUrl() {
  mobileUrl = GameSetting::GetInstance().GetConnectServerURL();
}

void NetworkManager::SetWorldServer(std::string ip, int port) {
  mobileWorldMapIP = std::move(ip);
  worldMap_Lobby_Port = port;
}

void NetworkManager::SetLobbyServer(const SOCKADDR_INET& address) {
  mainLobbySeverIP = address.GetIP();
  mainLobbyServerPort = address.GetPort();
  // The lobby address also becomes the next one to connect to. A later SetWorldServer leaves the
  // stored lobby address untouched.
  SetWorldServer(mainLobbySeverIP, mainLobbyServerPort);
}

Routine NetworkManager::CheckPing() {
  while (true) {
    // The wait comes first, so the first measurement starts ten seconds after creation.
    co_await RealSeconds(pingInterval);
    GameServer().MeasureRoundTrip(ReportPing);
  }
}
