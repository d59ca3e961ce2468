/*
 * Passes requests to the game server, and received messages to one replaceable handler.
 * AnswerWatch hears of both: of a request before its bytes leave, and of a message before the
 * handler runs. While `packetProcessLock` is set, messages are dropped and SetPacketProcess is
 * refused, but SetPacketProcess_Force clears the lock first and then installs its handler.
 */
#include "net/world_map_packet_manager.h"

#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "engine/scene/object.h"
#include "net/answer_watch.h"
#include "net/ask_once.h"
#include "net/connection_hooks.h"
#include "net/game_server.h"
#include "net/packet_encoder.h"
#include "net/request_rules.h"
#include "protocol/wire/protocol_ids.h"

COMPONENT(WorldMap_PacketManager);

void WorldMap_PacketManager::Describe(Kind<WorldMap_PacketManager>&) {}

void WorldMap_PacketManager::OnCreate() {
  instance = *this;
  AnswerWatch::Instance(); // starts now, because even the server's first message may never come
  init();
}

bool WorldMap_PacketManager::SendPacket(RequestPacket& request) {
  ServerConnector& server = GameServer();
  if (!server.IsConnect()) return false;
  // Both checks come before AnswerWatch hears of the request, or it would wait for the answer to
  // one that was refused here.
  if (!RequestRule::MaySend(request.protocol)) return false;
  AnswerWatch::Instance().Sent(request);
  auto bytes = Packet_Encoder::GetBytes(request);
  if (bytes) server.Send(std::move(*bytes));
  return bytes.has_value();
}

void WorldMap_PacketManager::SetPacket(const std::shared_ptr<ReceivePacket>& packet) {
  // Dropped messages count, too, because a server that still sends isn't silent, even while
  // processing is locked.
  keepAliveTime = Time().unscaledTime;
  AnswerWatch::Instance().OnMessage(*packet);
  // Ends the request even if the message is dropped below, or a button would stay locked.
  const AskAnswer answer(*packet);
  if (packetProcessLock) {
    LogMgr::LogWarning(LogEnum::Default, "Dropped a {}, because message processing is locked",
                       NameOf(packet->protocol));
    return;
  }
  // Copied, because the handler may install another one while it runs.
  const GamePacketProcess handler = gamePacketProcess;
  handler(packet);
}

void WorldMap_PacketManager::SetPacketProcess(GamePacketProcess handler) {
  if (packetProcessLock) {
    LogMgr::Log(LogEnum::Default, "WorldMap_PacketManager SetPacketProcess : locked");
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
  // Puts a callable in place of null, because SetPacket calls the handler without a check, and
  // calling an empty `std::function` throws.
  if (!handler) handler = [this](const auto& packet) { DefaultPacketProcess(packet); };
  gamePacketProcess = std::move(handler);
}

void WorldMap_PacketManager::DefaultPacketProcess(const std::shared_ptr<ReceivePacket>& packet) {
  HandleSignInPacket(packet);
}

void WorldMap_PacketManager::PacketProcessLock(bool lock) {
  LogMgr::Log(LogEnum::Default, "WorldMap_PacketManager PacketProcessLock packetProcessLock : {}",
              packetProcessLock);
  packetProcessLock = lock;
}
