/*
 * Declares the packets of an arena fight. Receive_Basic_Info_Combat brings the player's standing
 * and a list of rivals, and Request_Game_Start_Combat names one rival by nRivalUserIdx. The answer
 * holds both teams and an nStartTocken, a field that the finish request has too, next to the type
 * of fight, the rival and the outcome. Rewards are claimed by a separate request.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The hero arena, where the player's team fights that of another player.
void AddArenaMessages(MessageTable& table);

struct Request_Basic_Info_Combat : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_SINGLE_DUNGEON_COMBAT_INFO {
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  std::uint32_t nCombatGrade = 0;
  std::uint64_t nCombatScore = 0;
  std::uint64_t nCombatRank = 0;
  std::uint32_t nCombatWinCount = 0;
  std::uint32_t nCombatSucc = 0;
  std::uint16_t nCombatDailyWinCnt = 0;
  std::uint16_t nCombatSeasonWinCnt = 0;
  std::uint8_t nCombatDailyReward = 0;
  std::uint8_t nCombatSeasonReward = 0;
  std::uint32_t nCombatResetCount = 0;
  std::uint32_t nCombatGradeUpResetCount = 0;
  std::uint64_t nCombatTime = 0;
  std::uint8_t nCombatCanUpgrade = 0;
  std::uint32_t nCombatSeasonRank = 0;
  std::array<CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO, 4> sCharacterInfo;
  // Passes the fields in the order of their declaration. Their widths are mixed, from 8 to 64
  // bits, so moving or resizing one shifts those behind it for the other side.
  void Layout(Codec& io) {
    io(nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty, nCombatGrade,
       nCombatScore, nCombatRank, nCombatWinCount, nCombatSucc, nCombatDailyWinCnt, nCombatSeasonWinCnt,
       nCombatDailyReward, nCombatSeasonReward, nCombatResetCount, nCombatGradeUpResetCount, nCombatTime,
       nCombatCanUpgrade, nCombatSeasonRank, sCharacterInfo);
  }
};

struct Receive_Basic_Info_Combat : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_COMBAT_INFO sInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO> listRival;
  void Layout(Codec& io) override {
    io(sInfo);
    io.List(nCount, listRival);
  }
};

struct Request_Game_Reward_Combat : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nRewardType = 0; // 0 change of tier, 1 daily, 2 season
  void Layout(Codec& io) override { io(nRewardType); }
};

struct Receive_Game_Reward_Combat : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nRewardType = 0;
  // Counts listEquip alone. The other two lists go to the Codec without a count field, so do not
  // use this number to walk them.
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  std::uint64_t nRewardGold = 0;
  std::uint64_t nRewardCashGreen = 0;
  std::uint64_t nRewardCashRed = 0;
  void Layout(Codec& io) override {
    io(nRewardType);
    io.List(nCount, listEquip);
    io(listCost, listBooks, nRewardGold, nRewardCashGreen, nRewardCashRed);
  }
};

struct Request_Game_Start_Combat : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nCombatType = 0; // 1: for the ranking, 2: for promotion to the next tier
  std::uint64_t nRivalUserIdx = 0;
  void Layout(Codec& io) override { io(nCombatType, nRivalUserIdx); }
};

struct CSPACKET_SINGLE_DUNGEON_COMBAT_START_RESULT {
  std::uint64_t nStartTocken = 0;
  std::uint64_t nRivalUserIdx = 0;
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  void Layout(Codec& io);
};

struct CSPACKET_SINGLE_DUNGEON_COMBAT_CHAR_INFO {
  std::uint32_t nCharType = 0;
  std::vector<CSPACKET_STATUS_INFO> listChar;
  std::vector<CSPACKET_SKILLINFO> listSkill;
  void Layout(Codec& io);
};

struct Receive_Game_Start_Combat : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_COMBAT_START_RESULT sInfo;
  // An array, so there are four places however many heroes take part. A place that nobody fills
  // keeps its defaults: nCharType 0 and two empty lists.
  std::array<CSPACKET_SINGLE_DUNGEON_COMBAT_CHAR_INFO, 4> team;
  std::array<CSPACKET_SINGLE_DUNGEON_COMBAT_CHAR_INFO, 4> rivals;
  // Books in the skills of the player's team. A server may omit this list.
  std::vector<CSPACKET_SKILLBOOKITEMINFO> booksOfTeam;
  void Layout(Codec& io) override;
};

struct CSPACKET_SINGLE_DUNGEON_COMBAT_FINISH_INFO {
  // Must be the token from the start answer's sInfo if the server is to tell which fight this
  // result belongs to.
  std::uint64_t nStartTocken = 0;
  std::uint8_t nCombatType = 0;
  std::uint64_t nRivalUserIdx = 0;
  // The 16 bits reach 65535 seconds, a little over 18 hours; a longer time would wrap around.
  std::uint16_t nStageClearTime = 0; // in seconds
  // The values run against the name: 0 is a win. Tested as a truth value, a win would read as
  // false, and a loss or a draw as true.
  std::uint8_t nIsStageClear = 0; // 0 won, 1 lost, 2 draw
  std::uint16_t nStagePauseTime = 0; // in seconds
  void Layout(Codec& io) {
    io(nStartTocken, nCombatType, nRivalUserIdx, nStageClearTime, nIsStageClear, nStagePauseTime);
  }
};

struct Request_Game_Finish_Combat : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SINGLE_DUNGEON_COMBAT_FINISH_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Brings the new grade, score and win counts but no rank and no rivals. Those are in
// Receive_Basic_Info_Combat, so a screen that shows them needs that message again after a fight.
struct Receive_Game_Finish_Combat : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nCombatGrade = 0;
  std::uint64_t nCombatScore = 0;
  std::uint32_t nCombatWinCount = 0;
  std::uint32_t nCombatSucc = 0;
  std::uint16_t nCombatDailyWinCnt = 0;
  std::uint16_t nCombatSeasonWinCnt = 0;
  std::uint8_t nCombatResult = 0;
  void Layout(Codec& io) override {
    io(nFreePlayCount, nFreePlayReset, nCombatGrade, nCombatScore, nCombatWinCount, nCombatSucc,
       nCombatDailyWinCnt, nCombatSeasonWinCnt, nCombatResult);
  }
};
