/*
 * Describes the messages that load the shared storage and move gold and items in and out. Keep
 * puts something into the storage and Take brings it back to the hero. Equipment and skill books
 * move singly by a 64-bit database index, countable items by item id and amount. Gold answers
 * carry both final balances, index answers repeat the index, and the answers for countable items
 * are empty and rely on a separate message about the change.
 */
#pragma once
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The storage that an account's heroes share.
void AddAccountStorageMessages(MessageTable& table);

struct Request_Awarehouse_Item_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Awarehouse_Item_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nAwrehouseSize = 0;
  std::uint64_t nAwarhouseGold = 0;
  std::uint16_t nEquipItemCount = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquipItems;
  std::uint16_t nCountItemCount = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCountItems;
  std::uint16_t nSkillBookItemCount = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listSkillBookItems;
  // Size and gold come first, then three lists, each with its own count. The counts are all 16-bit
  // members, so passing the wrong one to List would still compile.
  void Layout(Codec& io) override {
    io(nAwrehouseSize, nAwarhouseGold);
    io.List(nEquipItemCount, listEquipItems);
    io.List(nCountItemCount, listCountItems);
    io.List(nSkillBookItemCount, listSkillBookItems);
  }
};

struct Request_Awarehouse_Slot_Buy : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t nSlotQty = 0;
  void Layout(Codec& io) override { io(nSlotQty); }
};

// With 40 slots owned and 10 bought, nSlotQty is 10 and nFinalBuySlotQty is 50.
struct Receive_Awarehouse_Slot_Buy : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nSlotQty = 0; // number of slots that were just bought
  std::uint16_t nFinalBuySlotQty = 0; // number of slots after the purchase
  void Layout(Codec& io) override { io(nSlotQty, nFinalBuySlotQty); }
};

struct Request_Awarehouse_Gold_Keep : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nKeepGld = 0;
  void Layout(Codec& io) override { io(nKeepGld); }
};

// Putting 300 of a hero's 1000 gold into a storage that holds 500 gives nKeepGold 300,
// nAwarehouseFinalGold 800 and nCharFinalGold 700.
struct Receive_Awarehouse_Gold_Keep : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nKeepGold = 0;
  std::uint64_t nAwarehouseFinalGold = 0;
  std::uint64_t nCharFinalGold = 0;
  void Layout(Codec& io) override { io(nKeepGold, nAwarehouseFinalGold, nCharFinalGold); }
};

struct Request_Awarehouse_Gold_Take : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nTakeGold = 0;
  void Layout(Codec& io) override { io(nTakeGold); }
};

// Keeps the field order of the keep answer, storage balance before the hero's, though the gold
// moves the other way.
struct Receive_Awarehouse_Gold_Take : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nTakeGold = 0;
  std::uint64_t nAwarehouseFinalGold = 0;
  std::uint64_t nCharFinalGold = 0;
  void Layout(Codec& io) override { io(nTakeGold, nAwarehouseFinalGold, nCharFinalGold); }
};

struct Request_Awarehouse_Equip_Keep : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

// Repeats the index without the item's details, so the receiver must find the item among those it
// already knows.
struct Receive_Awarehouse_Equip_Keep : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

struct Request_Awarehouse_Equip_Take : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

struct Receive_Awarehouse_Equip_Take : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

struct Request_Awarehouse_Count_Keep : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nItemId = 0;
  std::uint16_t nItemQty = 0;
  void Layout(Codec& io) override { io(nItemId, nItemQty); }
};

// The new quantities follow in Receive_Awarehouse_CountItem_Qty_Changed.
struct Receive_Awarehouse_Count_Keep : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Request_Awarehouse_Count_Take : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nItemId = 0;
  std::uint16_t nItemQty = 0;
  void Layout(Codec& io) override { io(nItemId, nItemQty); }
};

// Has no fields, so the amount left in the storage must come from
// Receive_Awarehouse_CountItem_Qty_Changed.
struct Receive_Awarehouse_Count_Take : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

// nValue is signed because taking lowers the amount: 5 taken from 20 gives nValue -5 and nItemQty
// 15.
struct Receive_Awarehouse_CountItem_Qty_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nItemId = 0;
  std::int32_t nValue = 0; // change of the amount
  std::uint16_t nItemQty = 0; // amount in the storage after the change
  void Layout(Codec& io) override { io(nItemId, nValue, nItemQty); }
};

struct Request_Awarehouse_SkillBook_Keep : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

struct Receive_Awarehouse_SkillBook_Keep : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

struct Request_Awarehouse_SkillBook_Take : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};

// Has the same single field as the equipment answer; the type, not the content, tells that the
// index belongs to a skill book.
struct Receive_Awarehouse_SkillBook_Take : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nItemDBIdx = 0;
  void Layout(Codec& io) override { io(nItemDBIdx); }
};
