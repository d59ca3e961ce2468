#include "net/packet_encoder.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/game_setting.h"
#include "protocol/wire/chat_messages.h"
#include "protocol/wire/message_trace.h"
#include "protocol/wire/protocol_ids.h"
#include "protocol/wire/world_messages.h"

namespace {

// Returns the edition of the servers for which this build was made, even if a developer has switched to the
// other edition.
e_Server_Mode ServerMode() {
  return GameSetting::GetInstance().servermode;
}

void Trace(const Packet& packet) {
  const auto [group, lines] = TraceOf(packet);
  for (const std::string& line : lines)
    LogMgr::Log(ValueOf<LogEnum>(group).value_or(LogEnum::Default), "{}", line);
}

template <class Table>
auto Read(const Table& table, std::span<const std::uint8_t> message) {
  const std::uint32_t id = MessageId(message);
  auto reply = table.MakeReply(id);
  if (!reply) {
    LogMgr::LogError(LogEnum::Default, "Dropped a message of the unknown kind {}", id);
  } else if (!Decode(*reply, message, ServerMode())) {
    LogMgr::LogError(LogEnum::Default, "Dropped a {} of {} bytes, too short for what it should hold",
                     NameOf(reply->protocol), message.size());
    reply.reset();
  } else {
    Trace(*reply);
  }
  return reply;
}

// Returns true for requests that go out every few seconds, or with each step and blow of the hero. Their
// lines are traces, because they would drown the others in a player's log.
template <class Id>
bool IsFrequent(Id id) {
  if constexpr (std::is_same_v<Id, WorldMap_CM_Protocol>) {
    switch (id) {
      using enum WorldMap_CM_Protocol;
      case LOBBY_CM_HERO_MAPMOVE:
      case FIELD_CM_UPDATE_POSITION:
      case FIELD_CM_ADJUST_POSITION:
      case FIELD_CM_MOVE_START:
      case FIELD_CM_MOVE_END:
      case FIELD_CM_NORMALATTACK:
      case FIELD_CM_SKILLATTACK:
        return true;
      default:
        break;
    }
  }
  return id == Id::CM_SYS_KEEPALIVE;
}

template <class Request>
auto Write(Request& request) {
  // The sender may have changed the id, because a town and a field have one each.
  request.header.m_message = static_cast<std::uint32_t>(request.protocol);
  auto bytes = Encode(request, ServerMode());
  if (bytes) {
    const LogEnum group = IsFrequent(request.protocol) ? LogEnum::Default : LogEnum::SendReceive;
    LogMgr::Log(group, "Send {}", NameOf(request.protocol));
    Trace(request);
  } else {
    LogMgr::LogError(LogEnum::Default, "Can't send {}: a value doesn't fit into its field",
                     NameOf(request.protocol));
  }
  return bytes;
}

} // namespace

std::shared_ptr<ReceivePacket> Packet_Encoder::GetPackets(std::span<const std::uint8_t> message) {
  return Read(WorldMessages(), message);
}

std::shared_ptr<ChatReceivePacket> Packet_Encoder::GetChatPackets(std::span<const std::uint8_t> message) {
  return Read(ChatMessages(), message);
}

std::optional<std::vector<std::uint8_t>> Packet_Encoder::GetBytes(RequestPacket& request) {
  return Write(request);
}

std::optional<std::vector<std::uint8_t>> Packet_Encoder::GetBytes(ChatRequestPacket& request) {
  return Write(request);
}
