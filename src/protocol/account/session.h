#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// Messages that keep a connection open: checking in and out, keep-alive, clocks, errors and notices of the
// server.
void AddSessionMessages(MessageTable& table);

// Checks in at the server of a town or a field.
struct Request_AccountCheckIn : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t accountID = 0;
  std::uint64_t tokenKey = 0;
  std::uint8_t reconnect = 0; // 1 when the connection was lost
  void Layout(Codec& io) override;
};

struct Receive_AccountCheckIn : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

struct Receive_AccountEnterRoom : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

struct Receive_Account_Reconnect : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

// Checks in at the server of the single-player contents and the guild lobby.
struct Request_WEBLobby_CheckIn : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t accountID = 0;
  std::uint64_t tokenKey = 0;
  std::uint8_t reconnect = 0;
  std::uint8_t dungeonType = 0;
  void Layout(Codec& io) override;
};

struct Receive_WEBLobby_CheckIn : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

struct Request_AccountCheckOut : RequestPacket {
  using RequestPacket::RequestPacket;
};

// The place where the selected hero enters the world.
struct Receive_Map_Web_Enter : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t regionCode = 0;
  vector2 pos;
  void Layout(Codec& io) override;
};

struct Receive_Map_Dungeon_Enter : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Request_KeepAlive : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_KEEPALIVE : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct RequestServerGmtOffset : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct ReceiveServerGmtOffset : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::int64_t nGMTOff = 0;
  std::uint64_t nServerGMTTime = 0;
  std::uint64_t nWorldServiceOpenTime = 0; // seconds since 1970
  void Layout(Codec& io) override { io(nGMTOff, nServerGMTTime, nWorldServiceOpenTime); }
};

struct Receive_Error : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t packetID = 0; // the request that failed
  std::uint16_t errorCode = 0;
  void Layout(Codec& io) override { io(packetID, errorCode); }
};

struct Receive_Error2 : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t packetID = 0;
  std::uint16_t errorCode = 0;
  std::uint32_t addinfo = 0;
  void Layout(Codec& io) override { io(packetID, errorCode, addinfo); }
};

struct Receive_Error3 : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t packetID = 0;
  std::uint16_t errorType = 0;
  std::uint16_t errorCode = 0;
  void Layout(Codec& io) override { io(packetID, errorType, errorCode); }
};

struct Receive_SystemMsg : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t msgId = 0; // id of a text, or of the region in which a boss appears
  std::uint8_t msgType = 0; // 0 text, 1 boss with its time, 2 boss that is coming
  void Layout(Codec& io) override { io(msgId, msgType); }
};

struct Receive_Disconnect_info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nCode = 0;
  void Layout(Codec& io) override { io(nCode); }
};
