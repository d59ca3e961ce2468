/*
 * Declares the messages for a round of the weekly trials. The info reply brings the free plays,
 * tickets and progress, the start request names one stage, and the finish reply brings the rewards
 * together with that same progress again. Small records hold the payload; the packets wrap them
 * and pass them to the codec in `Layout`. The order of the arguments there is the order on the
 * wire, so it has to match the server.
 */
#pragma once
#include "protocol/content/single_play.h"

// Messages of the weekly trials. Two kinds of these stages alternate from day to day.
void AddWeeklyTrialMessages(MessageTable& table);

struct Request_Basic_Info_Week : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_SINGLE_DUNGEON_WEEK_INFO {
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  std::uint32_t nAnnihilGrade = 0;
  std::uint32_t nAnnihilStage = 0;
  std::uint32_t nDefenceGrade = 0;
  std::uint32_t nDefenceStage = 0; // each stage here is the last one cleared, 0 for none
  void Layout(Codec& io);
};

struct Receive_Basic_Info_Week : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_WEEK_INFO sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

struct CSPACKET_SINGLE_DUNGEON_WEEK_START_INFO {
  // The id alone has to tell which kind of trial is meant, because the request has no field for
  // the kind.
  std::uint32_t nStageID = 0;
  void Layout(Codec& io) { io(nStageID); }
};

struct Request_Game_Start_Week : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SINGLE_DUNGEON_WEEK_START_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_Game_Start_Week : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_START_RESULT sInfo;
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO sCharacterInfo;
  std::vector<CSPACKET_STATUS_INFO> listChar;
  std::vector<CSPACKET_SKILLINFO> listSkill;
  void Layout(Codec& io) override;
};

struct Request_Game_Finish_Week : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SINGLE_DUNGEON_FINISH_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_SINGLE_DUNGEON_WEEK_FINISH_RESULT {
  std::uint16_t nStageClearTime = 0;
  std::uint64_t nAddGold = 0;
  std::uint64_t nAddExp = 0;
  std::uint64_t nTotalGold = 0;
  std::uint64_t nTotalExp = 0;
  // From here on the fields repeat `CSPACKET_SINGLE_DUNGEON_WEEK_INFO` with the same names and
  // types, so a finished stage can refresh that data without another info request. A change to one
  // record likely concerns both.
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  std::uint32_t nAnnihilGrade = 0;
  std::uint32_t nAnnihilStage = 0;
  std::uint32_t nDefenceGrade = 0;
  std::uint32_t nDefenceStage = 0;
  void Layout(Codec& io);
};

struct Receive_Game_Finish_Week : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_WEEK_FINISH_RESULT sInfo;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  // Prizes that were mailed because the bag is full. A server may omit this list.
  std::vector<CSPACKET_INVEN_COUNT_INFO> mailed;
  void Layout(Codec& io) override {
    // These four parts are read without a check, so they must be present even when a list is
    // empty. The optional list has to stay last, since only the end of the message shows that it
    // was left out. `mailed` is then empty, just as when nothing was mailed.
    io(sInfo, listEquip, listCost, listBooks);
    if (!io.AtEnd()) io(mailed);
  }
};
