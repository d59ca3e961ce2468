#pragma once
#include "protocol/wire/chat_ids.h"
#include "protocol/wire/packet.h"

// The chat server has a connection of its own. Its messages have their own ids, but the same frames.

struct ChatRequestPacket : Packet {
  ChatRequestPacket() = default;
  explicit ChatRequestPacket(Chat_CM_Protocol id) : protocol(id) {
    header.m_message = static_cast<std::uint32_t>(id);
  }

  Chat_CM_Protocol protocol{};
};

struct ChatReceivePacket : Packet {
  ChatReceivePacket() = default;
  explicit ChatReceivePacket(Chat_SM_Protocol id) : protocol(id) {
    header.m_message = static_cast<std::uint32_t>(id);
  }

  Chat_SM_Protocol protocol{};
};

using ChatMessageTable = MessageTableOf<ChatRequestPacket, ChatReceivePacket>;
