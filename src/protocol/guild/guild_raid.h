/*
 * Defines the requests and answers that take a guild from a locked raid dungeon to the server that
 * runs it. The info answer tells which raids are unlocked and which one is open, unlocking and
 * opening change that state, and reserving brings the address to connect to. The guildRaidID links
 * these steps, and each Layout here passes it first.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// The guild's raid dungeons: unlocking, opening and entering them.
void AddGuildRaidMessages(MessageTable& table);

struct Request_GuildRaidInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_GuildRaidInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t guildRaidID = 0; // the raid now open
  std::uint64_t finishTime = 0;
  std::vector<std::uint32_t> lst_GuildRaidUnlock;
  void Layout(Codec& io) override { io(guildRaidID, finishTime, lst_GuildRaidUnlock); }
};

struct Request_GuildRaid_Unlock : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t guildRaidID = 0;
  void Layout(Codec& io) override { io(guildRaidID); }
};

struct Receive_GuildRaid_Unlock : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t guildRaidID = 0;
  void Layout(Codec& io) override { io(guildRaidID); }
};

struct Request_GuildRaid_Open : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t guildRaidID = 0;
  std::uint8_t costType = 0; // which of the two prices the guild pays
  void Layout(Codec& io) override { io(guildRaidID, costType); }
};

// Brings the same two values that begin Receive_GuildRaidInfo, so the known state can be updated
// without asking again.
struct Receive_GuildRaid_Open : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t guildRaidID = 0;
  std::uint64_t finishTime = 0;
  void Layout(Codec& io) override { io(guildRaidID, finishTime); }
};

// Asks to enter the open raid.
struct Request_GuildRaid_Reserve : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t guildRaidID = 0;
  void Layout(Codec& io) override { io(guildRaidID); }
};

struct Receive_GuildRaid_Reserve : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t guildRaidID = 0;
  // The Windows union for an IPv4 or IPv6 address with its port; si_family tells which one it
  // holds.
  SOCKADDR_INET address; // the server that runs the raid
  void Layout(Codec& io) override { io(guildRaidID, address); }
};
