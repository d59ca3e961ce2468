#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// The arena's opponents. nRivalType: 1 those of the ranking, 2 those of the challenge for a grade.
void AddRivalMessages(MessageTable& table);

struct Request_Rival_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nRivalType = 0;
  void Layout(Codec& io) override { io(nRivalType); }
};

struct Receive_Rival_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nRivalType = 0;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO> listRival;
  void Layout(Codec& io) override {
    io(nRivalType);
    io.List(nCount, listRival);
  }
};

struct Request_Rival_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nRivalType = 0;
  std::uint8_t nPayType = 0; // 0 free, 1 paid
  void Layout(Codec& io) override { io(nRivalType, nPayType); }
};

struct Receive_Rival_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nRivalType = 0;
  std::uint32_t nResetCount = 0; // changes made so far, which decide the next price
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO> listRival;
  void Layout(Codec& io) override {
    io(nRivalType, nResetCount);
    io.List(nCount, listRival);
  }
};
