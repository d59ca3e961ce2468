/*
 * Describes the movement packets as plain fields plus a Layout that hands them to the codec in
 * wire order, so reordering a Layout changes the message. Outgoing moves carry a position, a
 * direction and, outside towns, a time stamp from WallClockTicks. Incoming moves name the mover by
 * an object id, which some keep in the inherited objectID and others in a nested record.
 */
#pragma once
#include "protocol/hero/hero_load.h"
#include "protocol/wire/protocol_ids.h"

// The movement of heroes and monsters, and the other players in the town.
void AddMoveMessages(MessageTable& table);

struct Request_LobbyInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_LobbyInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t channel_id = 0;
  std::uint16_t obj_count = 0;
  std::vector<CSPACKET_LOBBY_HEROINFO> lst_player;
  void Layout(Codec& io) override {
    io(channel_id);
    // The length travels as a 16-bit field of its own, obj_count, right before the players.
    io.List(obj_count, lst_player);
  }
};

struct Receive_Lobby_PlayerInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_LOBBY_HEROINFO playerInfo;
  void Layout(Codec& io) override { io(playerInfo); }
};

struct Receive_Leave : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  void Layout(Codec& io) override { io(objectID); }
};

// The wall clock in units of 100 ns since the year 1.
std::uint64_t WallClockTicks();

struct Request_Move : RequestPacket {
  using RequestPacket::RequestPacket;
  vector2 pos;
  vector2 dir;
  // Taken when the packet is constructed, not when it is sent, so a packet that is built early and
  // kept carries an old time.
  std::uint64_t tick = WallClockTicks(); // not sent in towns
  void Layout(Codec& io) override {
    io(pos, dir);
    // The same type serves towns and fields, and the message number alone decides whether the tick
    // follows the direction.
    if (protocol != WorldMap_CM_Protocol::LOBBY_CM_HERO_MAPMOVE) io(tick);
  }
};

struct Request_PositionUpdate : RequestPacket {
  using RequestPacket::RequestPacket;
  vector2 pos;
  vector2 dir;
  std::uint64_t tick = WallClockTicks();
  void Layout(Codec& io) override { io(pos, dir, tick); }
};

struct Receive_Move : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  vector2 pos;
  vector2 dir;
  void Layout(Codec& io) override { io(objectID, pos, dir); }
};

struct CSPACKET_HEROMOVE {
  std::uint32_t objectID = 0;
  vector2 pos;
  vector2 dir;
  void Layout(Codec& io) { io(objectID, pos, dir); }
};

struct Receive_MoveStart : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The mover is move.objectID. This Layout doesn't fill the inherited objectID, unlike the one of
  // Receive_Move.
  CSPACKET_HEROMOVE move;
  void Layout(Codec& io) override { io(move); }
};

// Has the layout of Receive_MoveStart but is a type of its own, so the table can tell the two
// apart. A dynamic_cast to Receive_MoveStart also matches this type and Receive_MoveEnd, so test
// for the derived types first.
struct Receive_UpdateMove : Receive_MoveStart {
  using Receive_MoveStart::Receive_MoveStart;
};

struct Receive_MoveEnd : Receive_MoveStart {
  using Receive_MoveStart::Receive_MoveStart;
};

struct Receive_PositionUpdate : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HEROMOVE move;
  void Layout(Codec& io) override { io(move); }
};

struct CSPACKET_MONMOVE {
  std::uint32_t objectID = 0;
  std::uint8_t moveType = 0;
  vector2 pos;
  vector2 dest;
  void Layout(Codec& io) { io(objectID, moveType, pos, dest); }
};

struct Receive_MonsterMove : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_MONMOVE move;
  void Layout(Codec& io) override { io(move); }
};
