/*
 * Defines the messages of the story stages, which a main character plays together with a second
 * one. The client asks for the basic info, starts a stage with a partner and a stage id, and
 * reports the result with the token from the start reply. Finish and theme replies bring items and
 * costs as lists. The start, stage and theme records are shared with other modes through
 * single_play.h, while the finish records belong to the story.
 */
#pragma once
#include "protocol/content/single_play.h"

// The stages of the story.
void AddStoryMessages(MessageTable& table);

struct Request_Basic_Info_Grow : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_SINGLE_DUNGEON_GROW_INFO {
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  // A list despite its singular name, and of summaries instead of the full character record that
  // the start reply uses.
  std::vector<CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO> sCharacterInfo;
  std::uint32_t nCurrentStage = 0;
  std::uint32_t nUsableLastStage = 0;
  void Layout(Codec& io);
};

struct Receive_Basic_Info_Grow : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_GROW_INFO sInfo;
  std::vector<CSPACKET_SINGLE_DUNGEON_STAGE_INFO> listStage;
  std::vector<CSPACKET_SINGLE_DUNGEON_THEME_INFO> listTheme;
  void Layout(Codec& io) override;
};

struct Request_Game_Theme_reward_Grow : RequestPacket {
  using RequestPacket::RequestPacket;
  // Wider than the 16-bit id in the theme record of the reply, so compare the two as numbers and
  // not by their size on the wire.
  std::uint32_t nThemeID = 0;
  void Layout(Codec& io) override { io(nThemeID); }
};

struct Receive_Game_Theme_reward_Grow : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_THEME_INFO sInfo;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  // Here listEquip goes through the plain call, whereas the sealed memories pass theirs to List
  // with a separate count.
  void Layout(Codec& io) override { io(sInfo, listEquip, listCost); }
};

struct CSPACKET_SINGLE_DUNGEON_GROW_START_INFO {
  // The partner comes before the stage id. Both are 32-bit integers, so swapping them would still
  // compile and send each in the other's place.
  std::uint32_t nSubCharacter = 0;
  std::uint32_t nStageID = 0;
  void Layout(Codec& io) { io(nSubCharacter, nStageID); }
};

struct Request_Game_Start_Grow : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SINGLE_DUNGEON_GROW_START_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Holds a character, status list and skill list for the main character and the same three for the
// partner. The types are identical, so only the order tells the two sets apart.
struct Receive_Game_Start_Grow : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_START_RESULT sInfo;
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO sCharMain;
  std::vector<CSPACKET_STATUS_INFO> listCharMain;
  std::vector<CSPACKET_SKILLINFO> listSkillMain;
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO sCharSub;
  std::vector<CSPACKET_STATUS_INFO> listCharSub;
  std::vector<CSPACKET_SKILLINFO> listSkillSub;
  // Books in the partner's skills. They aren't in the leader's bag. A server may omit this list.
  std::vector<CSPACKET_SKILLBOOKITEMINFO> booksOfPartner;
  void Layout(Codec& io) override;
};

// Matches the finish record of the other modes except that it has no monster kill count. The two
// can't be exchanged, since every field after nStageID would be misplaced.
struct CSPACKET_SINGLE_DUNGEON_GROW_FINISH_INFO {
  std::uint64_t nStartTocken = 0;
  std::uint32_t nStageID = 0;
  std::uint16_t nStageClearTime = 0; // in seconds
  std::uint8_t nIsStageClear = 0; // 0 success, 1 failure, 2 given up
  std::uint16_t nStagePauseTime = 0; // in seconds
  void Layout(Codec& io) { io(nStartTocken, nStageID, nStageClearTime, nIsStageClear, nStagePauseTime); }
};

struct Request_Game_Finish_Grow : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SINGLE_DUNGEON_GROW_FINISH_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_SINGLE_DUNGEON_GROW_FINISH_RESULT {
  std::uint32_t nStageID = 0;
  std::uint8_t nIsStageClearGrade = 0;
  std::uint16_t nStageClearTime = 0;
  // Zero means success here, so testing this field as a boolean gives the opposite answer. The
  // grade is a separate field above.
  std::uint8_t nIsStageClear = 0; // 0 when cleared
  std::uint32_t nNextStageID = 0;
  std::uint64_t nCharacterRewardGold = 0;
  std::uint64_t nCharacterRewardExp = 0;
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  std::uint64_t nCharacterFinalGold = 0;
  std::uint64_t nCharacterFinalExp = 0;
  // The partner has a final experience value but no gold or reward field of its own in this
  // record.
  std::uint64_t nSubCharacterFinalExp = 0;
  void Layout(Codec& io) {
    io(nStageID, nIsStageClearGrade, nStageClearTime, nIsStageClear, nNextStageID, nCharacterRewardGold,
       nCharacterRewardExp, nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty,
       nCharacterFinalGold, nCharacterFinalExp, nSubCharacterFinalExp);
  }
};

struct Receive_Game_Finish_Grow : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_GROW_FINISH_RESULT sInfo;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  // Prizes that were mailed because the bag is full. A server may omit this list.
  std::vector<CSPACKET_INVEN_COUNT_INFO> mailed;
  void Layout(Codec& io) override {
    io(sInfo, listEquip, listCost, listBooks);
    // The check keeps replies without the list readable: at the end of the data mailed simply
    // stays empty. A field added after it would make its absence impossible to detect.
    if (!io.AtEnd()) io(mailed);
  }
};
