/*
 * Declares the packets of the free battle. Receive_FreeBattle_Info gives the player's own record
 * and rewards, and Receive_FreeBattle_AllUserInfo lists the fighters with their kills. After that,
 * small messages report single changes, so a client keeps the list and updates it. Fighters are
 * identified by nObjectId, which the short and the detailed user records share. Several requests
 * have no fields, and their type alone says what is wanted.
 */
#pragma once
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The free battle, a field where every hero fights for himself.
void AddFreeBattleMessages(MessageTable& table);

struct CSPACKET_FREEBATTLE_REWARD {
  std::uint32_t nRewardId = 0;
  // Any other value means that the reward has been taken, so 0 is the state in which a claim makes
  // sense.
  std::uint8_t nGetReward = 0; // 0 when still to be claimed
  void Layout(Codec& io) { io(nRewardId, nGetReward); }
};

struct CSPACKET_FREEBATTLE_USER_INFO {
  std::uint32_t nObjectId = 0;
  std::string wstrNickName;
  std::uint32_t nKillCount = 0;
  void Layout(Codec& io) { io(nObjectId, wstrNickName, nKillCount); }
};

struct CSPACKET_FREEBATTLE_USER_DETAIL_INFO {
  std::uint32_t nObjectId = 0;
  std::uint32_t nCharType = 0;
  std::uint16_t nChaLevel = 0;
  std::string wstrNickName;
  std::uint32_t nBattlePower = 0;
  void Layout(Codec& io) { io(nObjectId, nCharType, nChaLevel, wstrNickName, nBattlePower); }
};

struct Receive_FreeBattle_EventTime : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool isEventTime = false;
  void Layout(Codec& io) override { io(isEventTime); }
};

struct Request_FreeBattle_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_FreeBattle_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nBattlePower = 0;
  std::uint32_t m_nScore = 0;
  std::uint32_t m_nKillCount = 0;
  std::uint32_t m_nDeathCount = 0;
  std::uint16_t countReward = 0;
  std::vector<CSPACKET_FREEBATTLE_REWARD> m_listReward;
  std::uint32_t m_nRank = 0; // the player's rank in the season; 0: none
  void Layout(Codec& io) override {
    io(m_nBattlePower, m_nScore, m_nKillCount, m_nDeathCount);
    io.List(countReward, m_listReward);
    // The rank follows the list, so it can be found only after countReward entries have been
    // passed.
    io(m_nRank);
  }
};

// Names no reward. Which one was given is known from m_sReward in the answer.
struct Request_FreeBattle_Reward : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_FreeBattle_Reward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_FREEBATTLE_REWARD m_sReward;
  std::uint64_t m_nAddGold = 0;
  std::uint64_t m_nAddCashGreen = 0;
  std::uint64_t m_nAddCashRed = 0;
  std::uint16_t nCountEquip = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquip;
  std::uint16_t nCountCost = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> lstCost;
  std::uint16_t nCountBooks = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  // Each of the three lists has its own count, unlike the arena's reward answer, where the
  // equipment alone has one. Keep each count with its list, as all three counts have the same type
  // and a mix-up would compile.
  void Layout(Codec& io) override {
    io(m_sReward, m_nAddGold, m_nAddCashGreen, m_nAddCashRed);
    io.List(nCountEquip, listEquip);
    io.List(nCountCost, lstCost);
    io.List(nCountBooks, listBooks);
  }
};

struct Request_FreeBattle_Enter_PvpZone : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Has no fields, so its arrival is all the news it brings.
struct Receive_FreeBattle_Enter_PvpZone : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Receive_FreeBattle_AllUserInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nScore = 0;
  std::uint16_t count = 0;
  std::vector<CSPACKET_FREEBATTLE_USER_INFO> m_listInfo;
  void Layout(Codec& io) override {
    io(m_nScore);
    io.List(count, m_listInfo);
  }
};

struct Receive_FreeBattle_KillCount_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The same record as an entry of Receive_FreeBattle_AllUserInfo, so nObjectId finds the entry to
  // update.
  CSPACKET_FREEBATTLE_USER_INFO m_sInfo;
  void Layout(Codec& io) override { io(m_sInfo); }
};

struct Receive_FreeBattle_Score_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t m_nNotifyType = 0;
  // Unsigned, so a loss cannot appear here as a negative number. m_nTotalScore gives the total
  // without any need to add or subtract.
  std::uint32_t m_nChangeScore = 0;
  std::uint32_t m_nTotalScore = 0;
  std::uint32_t m_nSurviveTime = 0;
  std::string m_strKiller;
  std::string m_strDead;
  std::uint32_t m_nMonsterId = 0;
  void Layout(Codec& io) override {
    io(m_nNotifyType, m_nChangeScore, m_nTotalScore, m_nSurviveTime, m_strKiller, m_strDead, m_nMonsterId);
  }
};

struct Request_FreeBattle_User_Info_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_FreeBattle_User_Info_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nCount = 0;
  // These records have level and battle power but no kills; the kills are in
  // CSPACKET_FREEBATTLE_USER_INFO under the same nObjectId.
  std::vector<CSPACKET_FREEBATTLE_USER_DETAIL_INFO> m_list;
  void Layout(Codec& io) override { io.List(nCount, m_list); }
};

struct Receive_FreeBattle_Room_User_Count : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t m_nCurCount = 0;
  void Layout(Codec& io) override { io(m_nCurCount); }
};
