#pragma once
#include "protocol/wire/packet.h"

// Declaring guilds hostile, and the list of those that are.
void AddHostileGuildMessages(MessageTable& table);

struct RequestGuildHostileList : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct ReceiveGuildHostileList : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<std::uint64_t> hostileGuilds;
  void Layout(Codec& io) override { io(hostileGuilds); }
};

struct RequestGuildHostileSet : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t costType = 0; // 1 paid with the guild's gold, 2 with its seals
  std::uint64_t guildID = 0;
  void Layout(Codec& io) override { io(costType, guildID); }
};

struct ReceiveGuildHostileSet : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nGuildID = 0;
  void Layout(Codec& io) override { io(nGuildID); }
};
