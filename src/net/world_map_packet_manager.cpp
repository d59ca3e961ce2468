#include "net/world_map_packet_manager.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "engine/scene/object.h"
#include "features/party/ui_party_mmo.h"
#include "net/answer_watch.h"
#include "net/ask_once.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/packet_encoder.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/support_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/cancel_rules.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

COMPONENT(WorldMap_PacketManager);

namespace {

using enum WorldMap_CM_Protocol;

constexpr std::array warps = {LOBBY_CM_MAP_PORTALWARP, FIELD_CM_POTAL_WARP, FIELD_CM_ACTION_DIRECTMOVE,
                              CM_MAP_DUNGEON_PORTALWARP, CM_MAP_DUNGEON_LEAVE_PORTALWARP};

// A hero who fights or is dead doesn't warp; one who does is marked.
bool MayWarp(WorldMap_CM_Protocol warp) {
  const int request = static_cast<int>(warp);
  if (const auto field = WorldMap_FieldManager::instance) {
    const auto hero = field->GetLocalPlayerController();
    if (!hero) return true;
    if (hero->IsBattleState || hero->IsDead()) return false;
    hero->SetIsWarp(true, request);
    hero->ChangeStateForceIdle();
  } else if (const auto town = WorldMapLobby::instance) {
    if (const auto hero = town->GetLocalPlayerController()) hero->SetIsWarp(true, request);
  }
  return true;
}

} // namespace

void WorldMap_PacketManager::Describe(Kind<WorldMap_PacketManager>&) {}

void WorldMap_PacketManager::OnCreate() {
  instance = *this;
  AnswerWatch::Instance(); // the first greeting may not come either
  init();
}

void WorldMap_PacketManager::init() {
  NetworkManager& network = NetworkManager::instance();
  std::string_view address = network.url();
  if (const auto scheme = address.find("://"); scheme != address.npos) address.remove_prefix(scheme + 3);
  const auto colon = std::min(address.find(':'), address.size());
  int port = 0;
  std::from_chars(address.data() + std::min(colon + 1, address.size()), address.data() + address.size(),
                  port);
  network.SetWorldServer(std::string(address.substr(0, colon)), port);
  SetPacketProcess_Force({});
  StopKeepAlive(); // the sign-in server may be silent
  Join(network.mobileWorldMapIP, network.worldMap_Lobby_Port);
  if (SupportManager::instance) SupportManager::instance->ResetIsSupport();
}

bool WorldMap_PacketManager::SendPacket(RequestPacket& request) {
  WorldMapConnector& server = ClientNetwork::Instance().worldMap;
  if (!server.IsConnect()) return false;
  if (std::ranges::find(warps, request.protocol) != warps.end() && !MayWarp(request.protocol)) return false;
  if (request.protocol == LOBBY_CM_ACCOUNT_CHECKOUT || request.protocol == FIELD_CM_ACCOUNT_CHECKOUT)
    UI_Party_mmo::LeaveScene();
  AnswerWatch::Instance().Sent(request);
  auto bytes = Packet_Encoder::GetBytes(request);
  if (bytes) server.Send(std::move(*bytes));
  return bytes.has_value();
}

bool WorldMap_PacketManager::CheckSendPacketState(E_PC_State current, E_PC_State next) {
  return MayCancel(current, next);
}

void WorldMap_PacketManager::SetPacket(const std::shared_ptr<ReceivePacket>& packet) {
  if (packet->protocol == WorldMap_SM_Protocol::SM_SYS_KEEPALIVE) keepAliveTime = Time().unscaledTime;
  AnswerWatch::Instance().Heard(*packet);
  const AskAnswer answer(*packet); // no button of the next scene waits for what is dropped
  if (packetProcessLock) {
    LogMgr::LogWarning(LogEnum::Default, "Dropped a {}: messages are locked out", NameOf(packet->protocol));
    return;
  }
  const GamePacketProcess handler = gamePacketProcess; // it may install another one while it runs
  handler(packet);
}

void WorldMap_PacketManager::SetPacketProcess(GamePacketProcess handler) {
  if (packetProcessLock) {
    LogMgr::LogWarning(LogEnum::Default, "WorldMap_PacketManager SetPacketProcess : locked");
    return;
  }
  Install(std::move(handler));
}

void WorldMap_PacketManager::SetPacketProcess_Force(GamePacketProcess handler) {
  LogMgr::Log(LogEnum::Default, "WorldMap_PacketManager SetPacketProcess_Force");
  packetProcessLock = false;
  Install(std::move(handler));
}

void WorldMap_PacketManager::Install(GamePacketProcess handler) {
  if (!handler) handler = [this](const auto& packet) { DefaultPacketProcess(packet); };
  gamePacketProcess = std::move(handler);
}

void WorldMap_PacketManager::PacketProcessLock(bool lock) {
  LogMgr::Log(LogEnum::Default, "WorldMap_PacketManager PacketProcessLock packetProcessLock : {}",
              packetProcessLock);
  packetProcessLock = lock;
}
