/*
 * Defines the messages for listing, starting and finishing the sealed memory stages and for
 * claiming theme rewards. The start reply holds a token in its shared start record, and the finish
 * request has a field for the same token, so the client must keep it for the length of the stage.
 * Records common to the single-player modes come from single_play.h, and changing one there
 * changes the other modes too.
 */
#pragma once
#include "protocol/content/single_play.h"

// Messages of the sealed memories: single-player stages, each for one hero class.
void AddSealedMemoryMessages(MessageTable& table);

struct Request_Basic_Info_Memory : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_SINGLE_DUNGEON_MEMORY_INFO {
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  // One character only, where the story's info record holds a list of character summaries.
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO sCharacterInfo;
  void Layout(Codec& io);
};

struct Receive_Basic_Info_Memory : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_MEMORY_INFO sInfo;
  std::vector<CSPACKET_SINGLE_DUNGEON_STAGE_INFO> listStage;
  std::vector<CSPACKET_SINGLE_DUNGEON_THEME_INFO> listTheme;
  void Layout(Codec& io) override;
};

struct Request_Game_Theme_reward_Memory : RequestPacket {
  using RequestPacket::RequestPacket;
  // The theme id has 32 bits in the request but 16 in the theme record of the reply, so an id
  // above 65535 couldn't come back unchanged.
  std::uint32_t nThemeID = 0;
  void Layout(Codec& io) override { io(nThemeID); }
};

struct Receive_Game_Theme_reward_Memory : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_THEME_INFO sInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  void Layout(Codec& io) override {
    io(sInfo);
    // The equipment list goes through List with its own 16-bit count, while listCost uses the
    // plain call. The story's theme reply has no such count, so the two layouts can't be shared.
    io.List(nCount, listEquip);
    io(listCost);
  }
};

struct CSPACKET_SINGLE_DUNGEON_MEMORY_START_INFO {
  std::uint32_t nStageID = 0;
  void Layout(Codec& io) { io(nStageID); }
};

struct Request_Game_Start_Memory : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SINGLE_DUNGEON_MEMORY_START_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_Game_Start_Memory : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_START_RESULT sInfo;
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO sCharMain;
  std::vector<CSPACKET_STATUS_INFO> listCharMain;
  std::vector<CSPACKET_SKILLINFO> listSkill;
  void Layout(Codec& io) override;
};

struct Request_Game_Finish_Memory : RequestPacket {
  using RequestPacket::RequestPacket;
  // Uses the general finish record, which includes the monster kill count; the story has a record
  // of its own without it.
  CSPACKET_SINGLE_DUNGEON_FINISH_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_SINGLE_DUNGEON_MEMORY_FINISH_RESULT {
  std::uint8_t nStageClearGrade = 0;
  std::uint16_t nStageClearTime = 0;
  std::uint32_t nNextStageID = 0;
  // Gold and experience come twice: the reward is the gain from this stage and the final value is
  // the total afterwards. A client that sets the final value mustn't add the reward as well.
  std::uint64_t nCharacterRewardGold = 0;
  std::uint64_t nCharacterRewardExp = 0;
  std::uint64_t nCharacterFinalGold = 0;
  std::uint64_t nCharacterFinalExp = 0;
  std::uint16_t nCharacterRewardStatPoint = 0;
  std::uint16_t nCharacterRewardSkillPoint = 0;
  std::uint8_t nFreePlayCount = 0;
  std::uint8_t nFreePlayReset = 0;
  std::uint32_t nDungeonTicketItemID = 0;
  std::uint16_t nDungeonTicketItemQty = 0;
  void Layout(Codec& io);
};

struct Receive_Game_Finish_Memory : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SINGLE_DUNGEON_MEMORY_FINISH_RESULT sInfo;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  // Prizes that were mailed because the bag is full. A server may omit this list.
  std::vector<CSPACKET_INVEN_COUNT_INFO> mailed;
  void Layout(Codec& io) override {
    io(sInfo, listEquip, listCost, listBooks);
    // If the message ends after listBooks, AtEnd is true and mailed stays empty. The optional list
    // has to remain last, because its presence is told only by whether data is left.
    if (!io.AtEnd()) io(mailed);
  }
};
