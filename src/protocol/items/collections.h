/*
 * Defines the packets for reading and advancing two kinds of collection, the item journal and the
 * monster collection. A packet's Layout hands its fields to the codec in wire order, and small
 * records such as CSPACKET_ITEMBOOKINFO have a Layout of their own so that packets can nest them.
 * Changing the order or the width of a field therefore changes the message itself. Answers to a
 * registration or a level-up carry the entry's progress along with the items concerned, so both
 * can be updated from one message.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The item journal and the monster collection, which use up items for lasting progress.
void AddCollectionMessages(MessageTable& table);

// Shared by the full journal listing and the answers to both kinds of registration, so a change
// here alters three messages.
struct CSPACKET_ITEMBOOKINFO {
  std::uint32_t index = 0; // the journal's entry
  std::uint32_t value = 0; // progress of the entry
  void Layout(Codec& io) { io(index, value); }
};

// Adds no fields, because the answer covers the journal as a whole instead of a chosen group.
struct RequestItemBookInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct ReceiveItemBookInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_ITEMBOOKINFO> listBooks;
  std::vector<std::uint32_t> listGroupRewards; // the groups whose reward the player has collected
  void Layout(Codec& io) override { io(listBooks, listGroupRewards); }
};

// Either a single piece by its unique id, or a number of counted items by their id.
struct RequestItemBookRegister : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t itemBookID = 0;
  // Both forms send all four fields, and those that a form doesn't set stay 0. Three of item 20
  // for entry 5 go out as 5, 0, 20, 3.
  std::uint64_t itemDBIdx = 0;
  std::uint32_t itemID = 0;
  std::uint16_t itemValue = 0;
  void Layout(Codec& io) override { io(itemBookID, itemDBIdx, itemID, itemValue); }
};

struct ReceiveItemBookRegister : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_ITEMBOOKINFO bookInfo;
  std::uint64_t equipItemDBIdx = 0; // equipment item that was used up; 0: none
  std::uint64_t skillBookItemDBIdx = 0; // skill book that was used up; 0: none
  void Layout(Codec& io) override { io(bookInfo, equipItemDBIdx, skillBookItemDBIdx); }
};

// Registers several single pieces in one message, each named by its unique id. The counted form
// has no list and goes through RequestItemBookRegister.
struct RequestItemBookRegisterMulti : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t itemBookID = 0;
  // Keeps its place on the wire even though it holds nothing; without it, the fields behind it
  // would move forward.
  std::uint32_t itemID = 0; // always 0
  std::uint16_t itemValue = 0; // always 0
  // Goes with listItemDBIdx. Its 16 bits limit a message to 65535 pieces.
  std::uint16_t nlstcount = 0;
  std::vector<std::uint64_t> listItemDBIdx;
  void Layout(Codec& io) override {
    io(itemBookID, itemID, itemValue);
    io.List(nlstcount, listItemDBIdx);
  }
};

struct ReceiveItemBookRegisterMutli : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_ITEMBOOKINFO bookInfo;
  std::vector<std::uint64_t> listItemDBIdx; // items that were used up
  void Layout(Codec& io) override { io(bookInfo, listItemDBIdx); }
};

// Here itemBookID means a group, not an entry; the answer calls the same thing gGroupID.
struct RequestItemBookAcceptGroupReward : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t itemBookID = 0; // the group
  void Layout(Codec& io) override { io(itemBookID); }
};

struct ReceiveItemBookAcceptGroupReward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t gGroupID = 0;
  std::uint16_t countWealth = 0;
  std::vector<CSPACKET_WEALTHINFO> listWealths;
  void Layout(Codec& io) override {
    io(gGroupID);
    io.List(countWealth, listWealths);
  }
};

struct CSPACKET_MONSTERBOOKINFO {
  std::uint32_t nIndex = 0; // the collection's entry
  std::uint32_t nValue = 0; // progress of the entry
  void Layout(Codec& io) { io(nIndex, nValue); }
};

// Asks for one group at a time, unlike the journal's request.
struct Request_MonsterBookInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nGroupId = 0;
  void Layout(Codec& io) override { io(m_nGroupId); }
};

// Has no field for the group, so a handler that needs it must take it from the request.
struct Receive_MonsterBookInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool m_bGetGroupReward = false; // whether the player has collected the group's reward
  std::uint16_t m_nCount = 0;
  std::vector<CSPACKET_MONSTERBOOKINFO> m_list;
  void Layout(Codec& io) override {
    io(m_bGetGroupReward);
    io.List(m_nCount, m_list);
  }
};

struct Request_MonsterBookLevelup : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nItemID = 0;
  void Layout(Codec& io) override { io(m_nItemID); }
};

// Two lists follow the entry, and each count has to stay with its own list: both counts are 16
// bits wide, so the compiler wouldn't notice a swap.
struct Receive_MonsterBookLevelup : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_MONSTERBOOKINFO m_sBookInfo;
  std::uint16_t m_nCountEquips = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> m_listEquips;
  std::uint16_t m_nCountCosts = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> m_listCosts;
  void Layout(Codec& io) override {
    io(m_sBookInfo);
    io.List(m_nCountEquips, m_listEquips);
    io.List(m_nCountCosts, m_listCosts);
  }
};

struct Receive_MonsterBookItemUse : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nItemID = 0;
  CSPACKET_MONSTERBOOKINFO m_sInfo;
  void Layout(Codec& io) override { io(m_nItemID, m_sInfo); }
};

struct Request_MonsterbookAcceptGroupReward : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nGroupID = 0;
  void Layout(Codec& io) override { io(m_nGroupID); }
};

// Spreads the reward over four lists by kind of record. Any of them can be empty, but its count
// still holds its place in the message.
struct Receive_MonsterbookAcceptGroupReward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nGroupID = 0;
  std::uint16_t m_nCountWealth = 0;
  std::vector<CSPACKET_WEALTHINFO> m_listWealths;
  std::uint16_t m_nCountEquips = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> m_listEquips;
  std::uint16_t m_nCountCosts = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> m_listCosts;
  std::uint16_t m_nCountBooks = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> m_listBooks;
  void Layout(Codec& io) override {
    io(m_nGroupID);
    io.List(m_nCountWealth, m_listWealths);
    io.List(m_nCountEquips, m_listEquips);
    io.List(m_nCountCosts, m_listCosts);
    io.List(m_nCountBooks, m_listBooks);
  }
};
