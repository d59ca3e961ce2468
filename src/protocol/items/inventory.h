/*
 * Describes the bodies of the inventory messages. A Layout serves both directions: the codec that
 * it gets either writes the members out or fills them in. The order inside Layout is therefore the
 * order on the wire, and a change to it or to the width of a member changes the format, while the
 * order of declaration doesn't matter. Small records are nested in the messages and lay out their
 * own fields. Messages about counted items name an item id and an amount, whereas those about
 * equipment name single pieces.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"
#include "protocol/wire/protocol_ids.h"

// The items that the player carries: the item lists, using, selling and combining items, boxes, drops, bag
// slots.
void AddInventoryMessages(MessageTable& table);

// Equipment arrives as one full record per piece, because two pieces with the same itemID can
// differ in level, options and jewels. The counted items of Receive_Inven_Count_Info need only an
// id and an amount.
struct Receive_Inven_Equip_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t item_count = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> m_list;
  // The type of the count sets its width on the wire. With 16 bits, one message can list at most
  // 65535 pieces.
  void Layout(Codec& io) override { io.List(item_count, m_list); }
};

struct Receive_Inven_Count_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t count = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> item_info;
  void Layout(Codec& io) override { io.List(count, item_info); }
};

struct Request_Item_Use : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t itemID = 0;
  std::uint32_t Count = 0;
  void Layout(Codec& io) override { io(itemID, Count); }
};

struct Receive_Item_Use : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t itemID = 0;
  std::uint32_t item_value = 0; // amount of the item that is left
  std::vector<CSPACKET_QUESTSCROLLINFO> lst_scrollInfo; // the quest progress that a quest scroll gave
  // The scroll list goes to the codec by itself, with no count member beside it as the lists
  // passed to List have.
  void Layout(Codec& io) override { io(itemID, item_value, lst_scrollInfo); }
};

struct CSPACKET_INVEN_COUNT_USE_INFO {
  std::uint32_t item_id = 0;
  void Layout(Codec& io) { io(item_id); }
};

// Sends no amount, unlike Request_Item_Use. How many items were used is known only from
// item_use_qty in the reply.
struct Request_Inven_Count_Use : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_COUNT_USE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Holds both the amount used and the amount left: using 3 of 10 items gives item_use_qty 3 and
// item_final_qty 7.
struct CSPACKET_INVEN_COUNT_USE_RLT {
  std::uint32_t item_id = 0;
  std::uint16_t item_use_qty = 0;
  std::uint16_t item_final_qty = 0;
  void Layout(Codec& io) { io(item_id, item_use_qty, item_final_qty); }
};

struct Receive_Inven_Count_Use : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_COUNT_USE_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// Carries the change and the result together. Losing 3 of 10 items gives value -3 and itemCount 7,
// so a holder that stores itemCount must not add value as well.
struct Receive_ItemCountChanged : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t itemID = 0;
  std::int32_t value = 0; // change of the amount
  std::uint32_t itemCount = 0; // amount after the change; 0: the item is gone
  void Layout(Codec& io) override { io(itemID, value, itemCount); }
};

struct CSPACKET_INVEN_COUNT_SELLITEM_INFO {
  std::uint32_t item_id = 0;
  std::uint16_t sell_value = 0; // number of items to sell
  void Layout(Codec& io) { io(item_id, sell_value); }
};

struct Request_Inven_Count_SellItem : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_COUNT_SELLITEM_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_COUNT_SELLITEM_RLT {
  std::uint32_t item_id = 0;
  std::uint16_t item_value = 0; // amount of the item that is left
  // The player's gold after the sale, not the price that was paid for the items.
  std::uint64_t final_gold = 0;
  void Layout(Codec& io) { io(item_id, item_value, final_gold); }
};

struct Receive_Inven_Count_SellItem : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_COUNT_SELLITEM_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// The entries are 64 bits wide, like the uniqueID of a piece of equipment. An item id with an
// amount would not do here, since it can't tell two pieces of the same kind apart.
struct Request_Inven_Equip_SellItem : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t item_count = 0;
  std::vector<std::uint64_t> item_list;
  void Layout(Codec& io) override { io.List(item_count, item_list); }
};

struct Receive_Inven_Equip_SellItem : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t final_gold = 0;
  std::uint16_t item_count = 0;
  std::vector<std::uint64_t> item_list;
  void Layout(Codec& io) override {
    // The gold comes before the list on the wire, so it can't be moved behind the list to match
    // the request.
    io(final_gold);
    io.List(item_count, item_list);
  }
};

// Names the material but counts the product. Neither the product's id nor the amount of material
// is sent; the reply names the product in new_item_id.
struct CSPACKET_INVEN_COUNT_UPGRADEITEM_COMBINE_INFO {
  std::uint32_t item_id = 0; // the material
  std::uint16_t new_item_value = 0; // number of items to make
  void Layout(Codec& io) { io(item_id, new_item_value); }
};

struct Request_Inven_Count_UpgradeItem_Combine : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_COUNT_UPGRADEITEM_COMBINE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Material and product, each with the player's new amount.
struct CSPACKET_INVEN_COUNT_UPGRADEITEM_COMBINE_RLT {
  std::uint32_t item_id = 0;
  std::uint16_t item_value = 0;
  std::uint32_t new_item_id = 0;
  // Not the same as new_item_value in the request, which is the number to make. A player who has 2
  // of the product and makes 3 more gets 5 here.
  std::uint16_t new_item_value = 0;
  std::uint64_t final_gold = 0;
  void Layout(Codec& io) { io(item_id, item_value, new_item_id, new_item_value, final_gold); }
};

struct Receive_Inven_Count_UpgradeItem_Combine : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_COUNT_UPGRADEITEM_COMBINE_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE_INFO {
  std::uint32_t item_id = 0; // the gem of the lowest grade to combine
  void Layout(Codec& io) { io(item_id); }
};

struct Request_Inven_Count_UpgradeItem_AutoCombine : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Gives no amounts, unlike the result of a single combination, so the new numbers of gems can't be
// worked out from this reply alone.
struct CSPACKET_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE_RLT {
  std::uint32_t item_id = 0;
  std::uint64_t final_gold = 0;
  void Layout(Codec& io) { io(item_id, final_gold); }
};

struct Receive_Inven_Count_UpgradeItem_AutoCombine : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct Request_Inven_Equip_BuySlot : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t buySlot_qty = 0;
  void Layout(Codec& io) override { io(buySlot_qty); }
};

// Both values are totals after the purchase: with 50 slots, a buySlot_qty of 10 leads to a
// final_invenSlot_qty of 60.
struct CSPACKET_INVEN_EQUIP_BUYSLOT_RLT {
  std::uint16_t final_invenSlot_qty = 0;
  std::uint64_t final_cash_green = 0;
  void Layout(Codec& io) { io(final_invenSlot_qty, final_cash_green); }
};

struct Receive_Inven_Equip_BuySlot : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_BUYSLOT_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// Reports the new total of slots when an item added them. It has no request class of its own in
// the table, and no currency field, since no cash is spent.
struct Receive_Inven_Equip_AddSlot_ByUseItem : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t finalInvenSlotQty = 0;
  void Layout(Codec& io) override { io(finalInvenSlotQty); }
};

struct Request_ItemBox_Open : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t itemID = 0;
  void Layout(Codec& io) override { io(itemID); }
};

struct Receive_ItemBox_Open : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t itemID = 0;
  std::uint16_t itemCount = 0;
  std::uint32_t level = 0;
  std::uint16_t countWealth = 0;
  std::vector<CSPACKET_WEALTHINFO> listWealth;
  std::uint16_t countEquips = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquips;
  std::uint16_t countCosts = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  std::uint16_t countBooks = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  // The four lists follow each other in a fixed order, each with its own count. A list without
  // entries still keeps its place through a count of 0.
  void Layout(Codec& io) override {
    io(itemID, itemCount);
    // The byte isn't kept, but it must be stepped over, or level and all the fields after it would
    // be read one byte too early.
    io.Skip(1); // a byte that says whether the hero gained a level
    io(level);
    io.List(countWealth, listWealth);
    io.List(countEquips, listEquips);
    io.List(countCosts, listCost);
    io.List(countBooks, listBooks);
  }
};

struct Request_Unpacking_Gachya : RequestPacket {
  // Sets the id itself, so a caller can create the request without naming one. This is possible
  // because the class serves a single id; the classes with inherited constructors take the id from
  // the caller.
  Request_Unpacking_Gachya() : RequestPacket(WorldMap_CM_Protocol::LOBBY_CM_REQUEST_UNPACKING_GACHYA) {}
  std::uint32_t itemServerID = 0;
  void Layout(Codec& io) override { io(itemServerID); }
};

struct Receive_Unpacking_Gachya : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t gold = 0;
  std::uint64_t exp = 0;
  std::uint16_t count = 0;
  std::vector<CSPACKET_ITEMINFO> lst_Gachya;
  bool levelUp = false;
  CSPACKET_HEROINFO_ABLITY ability; // only if the hero gained a level
  void Layout(Codec& io) override {
    io(gold, exp);
    io.List(count, lst_Gachya);
    io(levelUp);
    // When reading, levelUp gets its value on the line before, so the test must come after it. If
    // it is false, no ability bytes are expected and ability keeps its default values.
    if (levelUp) io(ability);
  }
};

// Requests the list of items that were picked up in the field.
struct Request_Item_Open : RequestPacket {
  using RequestPacket::RequestPacket;
};

// A box item and a bead that were picked up in the field.
struct Receive_ItemGet : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t itemIndex = 0;
  std::uint32_t itemID = 0; // 0 without a box item
  std::uint8_t bead = 0; // the bead's grade
  vector2 pos;
  // objectID is a member of ReceivePacket, but it is on the wire only where a Layout lists it. It
  // comes last here and first in Receive_CollectReward.
  void Layout(Codec& io) override { io(itemIndex, itemID, bead, pos, objectID); }
};

// The player's five beads after a monster dropped one.
struct Receive_BeadInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::array<std::uint8_t, 5> Bead{}; // their grades, 0 where the slot is empty
  vector2 pos;
  // The array has a fixed length, so no count is sent and empty slots take up their place as 0.
  void Layout(Codec& io) override { io(Bead, pos, objectID); }
};

struct Receive_MFragmentInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t count = 0;
  vector2 pos;
  // Doesn't list objectID, so that member stays 0 after reading.
  void Layout(Codec& io) override { io(count, pos); }
};

// The gains of the hero `objectID` from gathering.
struct Receive_CollectReward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t targetObjectID = 0;
  std::uint64_t addExp = 0;
  std::uint64_t totalExp = 0;
  std::uint16_t level = 0;
  std::uint16_t itemListCount = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> lst_ItemList;
  std::uint32_t addCashB = 0;
  std::uint32_t addCashA = 0;
  void Layout(Codec& io) override {
    io(objectID, targetObjectID, addExp, totalExp, level);
    io.List(itemListCount, lst_ItemList);
    // Cash B comes before cash A. Both have the same type, so swapping them would compile and
    // exchange the two amounts unnoticed.
    io(addCashB, addCashA);
  }
};

// Someone found a rare piece of equipment.
struct Receive_SystemItemGet : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string _nickname;
  std::uint32_t _nMonsterID = 0;
  CSPACKET_REWARD_EQUIPITEMINFO _sItemInfo;
  std::uint32_t characterType = 0;
  void Layout(Codec& io) override {
    // A field of fixed width: 60 bytes are room for 30 UTF-16 units. The fields after it start at
    // the same place whatever the length of the name.
    io.FixedText(_nickname, 60);
    io(_nMonsterID, _sItemInfo, characterType);
  }
};

struct Request_Inven_MegaPhone : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t megaphonetype = 0; // 0 special, 1 normal
  std::string wstrMsg;
  void Layout(Codec& io) override { io(megaphonetype, wstrMsg); }
};

struct Receive_Inven_MegaPhone : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nItemID = 0;
  void Layout(Codec& io) override { io(nItemID); }
};

// Shows an item in the chat.
struct Request_Inven_Share_ItemInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  // Points to one particular item by a 64-bit index, not to a kind of item by its 32-bit id.
  std::uint64_t nItemDBIndex = 0;
  void Layout(Codec& io) override { io(nItemDBIndex); }
};
