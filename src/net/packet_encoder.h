#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "protocol/wire/chat_packet.h"
#include "protocol/wire/packet.h"

// Converts messages to bytes and back. Logs and skips messages that can't be converted.
class Packet_Encoder {
 public:
  // Both functions return null if the message's id is unknown, or if the message is shorter than its contents
  // require.
  static std::shared_ptr<ReceivePacket> GetPackets(std::span<const std::uint8_t> message);
  static std::shared_ptr<ChatReceivePacket> GetChatPackets(std::span<const std::uint8_t> message);

  // Both functions return `nullopt` if a value is too large for its field.
  static std::optional<std::vector<std::uint8_t>> GetBytes(RequestPacket& request);
  static std::optional<std::vector<std::uint8_t>> GetBytes(ChatRequestPacket& request);
};
