#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "protocol/wire/chat_packet.h"
#include "protocol/wire/packet.h"

// Turns messages into bytes and back. What can't be turned is logged and left out, and the game goes on.
class Packet_Encoder {
 public:
  // The reply that came; none when its id is unknown, or when it is too short for what it claims to hold.
  static std::shared_ptr<ReceivePacket> GetPackets(std::span<const std::uint8_t> message);
  static std::shared_ptr<ChatReceivePacket> GetChatPackets(std::span<const std::uint8_t> message);

  // None when a field can't hold its value.
  static std::optional<std::vector<std::uint8_t>> GetBytes(RequestPacket& request);
  static std::optional<std::vector<std::uint8_t>> GetBytes(ChatRequestPacket& request);
};
