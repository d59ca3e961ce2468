/*
 * Defines the field layouts of the roulette messages. Each Layout passes its fields to the Codec
 * in wire order, so the order of the arguments is part of the format. The first roulette and
 * Roulette6 are addressed by a group id, while the requests of Roulette2 and Roulette3 have no
 * fields and are told apart by message id alone.
 */
#pragma once
#include "protocol/wire/packet.h"

// The roulettes of the event board.
void AddRouletteMessages(MessageTable& table);

struct Request_Event_Roulette_Play : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t groupID = 0;
  void Layout(Codec& io) override { io(groupID); }
};

struct Receive_Event_Roulette_Play : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t rouletteID = 0;
  // 64 bits wide, while the Roulette6 replies carry their mileage in 32 bits.
  std::uint64_t mileageFinal = 0;
  void Layout(Codec& io) override { io(rouletteID, mileageFinal); }
};

struct Request_Event_Roulette_Point_BuyItem : RequestPacket {
  using RequestPacket::RequestPacket;
  // The purchase names a roulette id, not the group id that a play sends.
  std::uint32_t rouletteID = 0;
  void Layout(Codec& io) override { io(rouletteID); }
};

struct Receive_Event_Roulette_Point_BuyItem : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t rouletteID = 0;
  void Layout(Codec& io) override { io(rouletteID); }
};

struct Request_Event_Roulette2_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Event_Roulette2_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The step is reported by the info reply only. The play reply carries just a roulette id, so a
  // new step has to come from another info query.
  std::uint8_t playStep = 0;
  std::uint32_t playStepRemainValidSec = 0;
  void Layout(Codec& io) override { io(playStep, playStepRemainValidSec); }
};

struct Request_Event_Roulette2_Play : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Event_Roulette2_Play : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t rouletteID = 0;
  void Layout(Codec& io) override { io(rouletteID); }
};

struct Request_Event_Roulette3_Play : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Event_Roulette3_Play : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t rouletteID = 0;
  void Layout(Codec& io) override { io(rouletteID); }
};

struct Request_Event_Roulette_Free_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nGroupID = 0;
  void Layout(Codec& io) override { io(nGroupID); }
};

struct Receive_Event_Roulette_Free_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Repeats the group of the request, so a reply can be matched to its group when several were
  // asked for.
  std::uint32_t nGroupID = 0;
  std::uint8_t nFreePlay = 0;
  std::uint8_t nFreeMax = 0;
  void Layout(Codec& io) override { io(nGroupID, nFreePlay, nFreeMax); }
};

struct Request_Event_Roulette6_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nGroupId = 0;
  void Layout(Codec& io) override { io(nGroupId); }
};

struct Receive_Event_Roulette6_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nGroupId = 0;
  std::uint8_t nFreePlay = 0;
  std::uint8_t nFreeMax = 0;
  std::uint64_t nDFreeNextPlayTime = 0;
  std::uint32_t nDailyPlayQty = 0;
  std::uint32_t nDailyPlayMax = 0;
  std::uint64_t nWorldPlayQty = 0;
  void Layout(Codec& io) override {
    // The widths are mixed: the free counters take 8 bits, the daily ones 32, and the next play
    // time and world quantity 64. Changing a member's type therefore moves every field after it.
    io(nGroupId, nFreePlay, nFreeMax, nDFreeNextPlayTime, nDailyPlayQty, nDailyPlayMax, nWorldPlayQty);
  }
};

struct Request_Event_Roulette6_Play : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nGroupId = 0;
  void Layout(Codec& io) override { io(nGroupId); }
};

struct Receive_Event_Roulette6_Play : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The reply to a single play gives the group and the mileage but no roulette id, unlike the
  // reply to a multiple play.
  std::uint32_t nGroupId = 0;
  std::uint32_t nMileageFinal = 0;
  void Layout(Codec& io) override { io(nGroupId, nMileageFinal); }
};

struct Request_Event_Roulette6_MultiPlay : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nGroupId = 0;
  std::uint8_t nPlayQty = 0;
  void Layout(Codec& io) override { io(nGroupId, nPlayQty); }
};

struct Receive_Event_Roulette6_MultiPlay : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nGroupId = 0;
  std::uint32_t nMileageFinal = 0;
  std::uint16_t nCount = 0;
  std::vector<std::uint32_t> listRouletteID;
  void Layout(Codec& io) override {
    io(nGroupId, nMileageFinal);
    // The count is a member of its own, so it goes to List together with the vector instead of
    // through the plain call used for the fields above.
    io.List(nCount, listRouletteID);
  }
};
