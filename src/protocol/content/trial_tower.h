/*
 * Defines the messages of the tower of trials: an info query, the start of a floor and the report
 * of its result. The start reply brings a token that has its place in the finish request, so it
 * must be kept until the floor ends. The finish reply updates gold, experience, free plays,
 * tickets and the floor reached, all of which would otherwise need new queries.
 */
#pragma once
#include "protocol/content/single_play.h"

// Messages of the tower of trials, where the hero fights on one floor after another.
void AddTrialTowerMessages(MessageTable& table);

struct Request_Basic_Info_Endless : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_SINGLE_DUNGEON_ENDLESS_INFO {
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO sCharacterInfo;
  std::uint32_t nStageCurrent = 0;
  // Separate from nStageCurrent. Only this one comes back in the finish result, so a client that
  // keeps both gets no new nStageCurrent from that reply.
  std::uint32_t nStageReach = 0;
  void Layout(Codec& io);
};

struct Receive_Basic_Info_Endless : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_ENDLESS_INFO sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

struct CSPACKET_SINGLE_DUNGEON_ENDLESS_START_INFO {
  std::uint32_t nStageID = 0;
  void Layout(Codec& io) { io(nStageID); }
};

struct Request_Game_Start_Endless : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SINGLE_DUNGEON_ENDLESS_START_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_Game_Start_Endless : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_START_RESULT sInfo;
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO sCharMain;
  std::vector<CSPACKET_STATUS_INFO> listChar;
  std::vector<CSPACKET_SKILLINFO> listSkill;
  void Layout(Codec& io) override;
};

struct Request_Game_Finish_Endless : RequestPacket {
  using RequestPacket::RequestPacket;
  // The same finish record as the sealed memories, kill count included.
  CSPACKET_SINGLE_DUNGEON_FINISH_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_SINGLE_DUNGEON_ENDLESS_FINISH_RESULT {
  std::uint16_t nStageClearTime = 0;
  // The Add values are gains and the Total values are sums, so applying both would count the
  // reward twice.
  std::uint64_t nAddGold = 0;
  std::uint64_t nAddExp = 0;
  std::uint64_t nTotalGold = 0;
  std::uint64_t nTotalExp = 0;
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  std::uint32_t nStageReach = 0;
  void Layout(Codec& io);
};

struct Receive_Game_Finish_Endless : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_ENDLESS_FINISH_RESULT sInfo;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  // Prizes that were mailed because the bag is full. A server may omit this list.
  std::vector<CSPACKET_INVEN_COUNT_INFO> mailed;
  void Layout(Codec& io) override {
    io(sInfo, listEquip, listCost, listBooks);
    // Reads the mailed prizes only when data is left after listBooks; otherwise the list stays
    // empty. This works only while mailed is the last field.
    if (!io.AtEnd()) io(mailed);
  }
};
