#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// Records that the single-player modes share, and tutorials.
void AddSinglePlayMessages(MessageTable& table);

struct Request_Dungeon_Leave : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Request_Dungeon_Resurrection : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_SINGLE_DUNGEON_RESURRECTION_RESULT {
  std::uint64_t nCostCrystalGreen = 0;
  std::uint64_t nFinalCrystalGreen = 0;
  void Layout(Codec& io) { io(nCostCrystalGreen, nFinalCrystalGreen); }
};

struct Receive_Dungeon_Resurrection : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_RESURRECTION_RESULT sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

struct Request_Game_Freeuse_Init : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_SINGLE_DUNGEON_FREEUSE_INIT_RESULT {
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint64_t nFinalCrystalGreen = 0;
  std::uint64_t nFinalCrystalRed = 0;
  void Layout(Codec& io) { io(nFreePlayCount, nFreePlayReset, nFinalCrystalGreen, nFinalCrystalRed); }
};

struct Receive_Game_Freeuse_Init : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_FREEUSE_INIT_RESULT sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

struct Receive_Tutorial_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<std::uint16_t> listTutorial;
  void Layout(Codec& io) override { io(listTutorial); }
};

struct Request_Tutorial_Save : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t nTutorialNum = 0;
  void Layout(Codec& io) override { io(nTutorialNum); }
};

struct Receive_Tutorial_Save : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nTutorialNum = 0;
  void Layout(Codec& io) override { io(nTutorialNum); }
};

struct Request_Game_Finish_Tutorial : RequestPacket {
  enum Outcome : std::uint8_t { leftEarly = 1, won = 2 };

  using RequestPacket::RequestPacket;
  std::uint8_t nTutorial = 0; // an Outcome
  void Layout(Codec& io) override { io(nTutorial); }
};

// A stage that was played, and its result.
struct CSPACKET_SINGLE_DUNGEON_STAGE_INFO {
  std::uint32_t nStageID = 0;
  std::uint8_t nGrade = 0;
  void Layout(Codec& io);
};

// A theme whose reward has been claimed.
struct CSPACKET_SINGLE_DUNGEON_THEME_INFO {
  std::uint16_t nThemeID = 0;
  void Layout(Codec& io) { io(nThemeID); }
};

// The fields with which every stage begins.
struct CSPACKET_SINGLE_DUNGEON_START_RESULT {
  std::uint64_t nStartTocken = 0; // identifies this play when it is finished
  std::uint32_t nStageID = 0;
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  void Layout(Codec& io);
};

// The result of a stage of the weekly trials, the tower or the sealed memories.
struct CSPACKET_SINGLE_DUNGEON_FINISH_INFO {
  std::uint64_t nStartTocken = 0;
  std::uint32_t nStageID = 0;
  std::uint16_t nMonsterKillCount = 0;
  std::uint16_t nStageClearTime = 0; // in seconds
  std::uint8_t nIsStageClear = 0; // 0 success, 1 failure, 2 given up
  std::uint16_t nStagePauseTime = 0; // in seconds
  void Layout(Codec& io) {
    io(nStartTocken, nStageID, nMonsterKillCount, nStageClearTime, nIsStageClear, nStagePauseTime);
  }
};
