#pragma once
#include "protocol/wire/packet.h"

// The parallel copies of a town, between which players can change.
void AddChannelMessages(MessageTable& table);

struct CSPACKET_CHANNELINFO {
  std::uint32_t channelID = 0;
  std::uint8_t state = 0; // how full it is, 0 to 3
  void Layout(Codec& io) { io(channelID, state); }
};

struct Request_Channel_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t pageNo = 0; // from 1
  void Layout(Codec& io) override { io(pageNo); }
};

struct Receive_Channel_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t pageNumber = 0;
  std::uint16_t maxPageNumber = 0;
  std::uint16_t listCount = 0;
  std::vector<CSPACKET_CHANNELINFO> lst_info;
  void Layout(Codec& io) override {
    io(pageNumber, maxPageNumber);
    io.List(listCount, lst_info);
  }
};

// When sent with the id for changing the hero, channelID is the hero's id.
struct Request_Channel_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t channelID = 0;
  void Layout(Codec& io) override { io(channelID); }
};

struct Receive_Channel_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // 0 done, 1 an error, 2 couldn't leave the old channel, 3 couldn't enter the new one
  std::uint8_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

struct Receive_Channel_Notify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t currentChannelID = 0;
  void Layout(Codec& io) override { io(currentChannelID); }
};
