/*
 * Defines the packets that change a piece of equipment, and those that bring lost pieces back or
 * break pieces down into materials. Most requests wrap a small INFO record and their answers a
 * matching RLT record; the rest hold their fields directly. Pieces are named by a 64-bit id of the
 * single piece, while stones and jewels go by a 32-bit item id, as they are counted rather than
 * told apart. Layout fixes the wire order, so fields have to be added, moved or resized on both
 * ends together.
 */
#pragma once
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// Upgrading equipment, restoring lost items and taking apart unneeded ones.
void AddEquipmentUpgradeMessages(MessageTable& table);

// Nested in the answers to an upgrade, an option change and an option unlock, so a new field here
// would shift what follows it in those messages.
struct CSPACKET_INVEN_EQUIP_OPTION {
  std::uint16_t option_id = 0; // 0 without an option
  std::uint32_t option_value = 0;
  std::uint8_t option_slot = 0;
  void Layout(Codec& io) { io(option_id, option_value, option_slot); }
};

struct Request_Inven_Equip_Enchant : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_ENCHANT_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// The values are spaced by ten, so they can't serve as array indexes. All of them fit into the
// single byte that carries them in CSPACKET_INVEN_EQUIP_ENCHANT_RLT.
enum class ITEM_ENCHANT_RESULT : std::int32_t {
  SUCCESS = 10,
  PERFECT_SUCCESS = 20,
  FAIL = 30,
  PERFECT_FAIL = 40
};

struct CSPACKET_INVEN_EQUIP_ENCHANT_RLT {
  std::uint64_t item_DB_index = 0;
  // The level before the attempt travels with the one after it, so a handler can work out the
  // change without having kept the old level.
  std::uint8_t old_enchant_level = 0;
  std::uint8_t new_enchant_level = 0;
  // A plain byte, whereas the enum is scoped and 32 bits wide, so comparing the two takes a cast:
  // 30 becomes FAIL.
  std::uint8_t result_type = 0; // an ITEM_ENCHANT_RESULT
  std::uint8_t guard = 0;
  void Layout(Codec& io) { io(item_DB_index, old_enchant_level, new_enchant_level, result_type, guard); }
};

struct Receive_Inven_Equip_Enchant : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_ENCHANT_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct Request_Inven_Equip_LevelUp : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t itemDBIndex = 0;
  // Goes with resourceItems and has 16 bits, so one request can name at most 65535 pieces.
  std::uint16_t itemCount = 0;
  std::vector<std::uint64_t> resourceItems; // the equipment to use up
  void Layout(Codec& io) override {
    io(itemDBIndex);
    io.List(itemCount, resourceItems);
  }
};

// Names the pieces used up as well as the new state of the improved one, so a handler can remove
// the former and update the latter from this message alone.
struct Receive_Inven_Equip_LevelUp : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t itemDBIndex = 0;
  std::uint8_t itemLevel = 0;
  std::uint32_t itemExp = 0;
  std::uint64_t finalGold = 0;
  std::uint16_t itemCount = 0;
  std::vector<std::uint64_t> items; // the equipment used up
  void Layout(Codec& io) override {
    io(itemDBIndex, itemLevel, itemExp, finalGold);
    io.List(itemCount, items);
  }
};

struct CSPACKET_INVEN_EQUIP_UPGRADE_INFO {
  std::uint64_t item_DB_index = 0;
  std::uint32_t supplementItemID = 0; // the upgrade stone
  // A fixed array has no count on the wire: both places are sent even if just one is filled, and
  // an unset one stays 0.
  std::array<std::uint64_t, 2> resourceItem_DB_index{};
  void Layout(Codec& io) { io(item_DB_index, supplementItemID, resourceItem_DB_index); }
};

// Turns a piece of equipment into its next item.
struct Request_Inven_Equip_Upgrade : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_UPGRADE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Keeps the piece's own id apart from item_new_index, which says what kind of item it has become.
// A handler needs the first to find the piece and the second to change it.
struct CSPACKET_INVEN_EQUIP_UPGRADE_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint32_t item_new_index = 0; // the new item
  CSPACKET_INVEN_EQUIP_OPTION item_option; // option that the upgrade added
  std::uint32_t upgradeStoneItem_id = 0;
  // A remaining number, not an amount spent. If 2 of 5 stones are used, it reads 3, so it replaces
  // the stored number instead of being subtracted from it.
  std::uint16_t upgradeStoneItem_value = 0; // number of upgrade stones that are left
  std::array<std::uint64_t, 2> resourceItem_DB_index{};
  std::uint64_t final_gold = 0;
  void Layout(Codec& io) {
    io(item_DB_index, item_new_index, item_option, upgradeStoneItem_id, upgradeStoneItem_value,
       resourceItem_DB_index, final_gold);
  }
};

struct Receive_Inven_Equip_Upgrade : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_UPGRADE_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_OPTION_CHANGE_INFO {
  std::uint64_t item_DB_index = 0;
  // One flag for each slot, found by its position: a 1 at index 2 selects the third slot. The
  // constructor of Request_Inven_Equip_Option_Change relies on the array starting out as zeros,
  // since it writes nothing but ones.
  std::array<std::uint8_t, 7> option_slot{}; // 1 for an option to replace with a random one
  void Layout(Codec& io) { io(item_DB_index, option_slot); }
};

struct Request_Inven_Equip_Option_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  // The slots count from 0. Slots that the item can't have are left out.
  Request_Inven_Equip_Option_Change(WorldMap_CM_Protocol id, std::uint64_t item,
                                    const std::vector<int>& slots);
  CSPACKET_INVEN_EQUIP_OPTION_CHANGE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Brings all seven options, not just the replaced ones, so a handler can overwrite the whole set
// without remembering which slots it asked for.
struct CSPACKET_INVEN_EQUIP_OPTION_CHANGE_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint64_t final_cash_green = 0;
  // Needs no braces to start out as zeros, because the fields of each element have their own
  // defaults.
  std::array<CSPACKET_INVEN_EQUIP_OPTION, 7> option;
  // Comes after the options, apart from the green balance. Both have the same type, so swapping
  // them in Layout would compile and mix up the two balances.
  std::uint64_t final_cash_red = 0;
  void Layout(Codec& io) { io(item_DB_index, final_cash_green, option, final_cash_red); }
};

struct Receive_Inven_Equip_Option_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_OPTION_CHANGE_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// Names no slot. The option in the answer has an option_slot that tells which one it belongs to.
struct CSPACKET_INVEN_EQUIP_OPTION_UNLOCK_INFO {
  std::uint64_t item_DB_index = 0;
  void Layout(Codec& io) { io(item_DB_index); }
};

// Opens one more option slot.
struct Request_Inven_Equip_Option_Unlock : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_OPTION_UNLOCK_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_OPTION_UNLOCK_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint64_t finalCashB = 0; // red cash
  CSPACKET_INVEN_EQUIP_OPTION option;
  void Layout(Codec& io) { io(item_DB_index, finalCashB, option); }
};

struct Receive_Inven_Equip_Option_Unlock : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_OPTION_UNLOCK_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// The jewel is given by its item id because jewels are counted in stacks; the socket is what makes
// the place unique within the piece.
struct CSPACKET_INVEN_EQUIP_JEWEL_MOUNT_INFO {
  std::uint64_t item_DB_index = 0;
  std::uint8_t jewel_slot = 0;
  std::uint32_t jewel_item_id = 0;
  void Layout(Codec& io) { io(item_DB_index, jewel_slot, jewel_item_id); }
};

struct Request_Inven_Equip_Jewel_Mount : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_JEWEL_MOUNT_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Repeats the socket and the jewel, so the result can be applied without looking up the request.
struct CSPACKET_INVEN_EQUIP_JEWEL_MOUNT_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint8_t jewel_slot = 0;
  std::uint32_t jewel_item_id = 0;
  std::uint16_t jewel_item_qty = 0; // number of these jewels that are left
  void Layout(Codec& io) { io(item_DB_index, jewel_slot, jewel_item_id, jewel_item_qty); }
};

struct Receive_Inven_Equip_Jewel_Mount : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_JEWEL_MOUNT_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// The socket is enough to identify the jewel, so no jewel id is sent.
struct CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_INFO {
  std::uint64_t item_DB_index = 0;
  std::uint8_t jewel_slot = 0;
  void Layout(Codec& io) { io(item_DB_index, jewel_slot); }
};

// Takes a jewel out of a piece of equipment. The message's id says whether to destroy the jewel or to return
// it to the inventory.
struct Request_Inven_Equip_Jewel_UnMount : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Inherits its fields and its Layout, so a field added to the base appears in this record, too.
struct CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN_INFO : CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_INFO {};

// Unused: the server reads Request_Inven_Equip_Jewel_UnMount for this id, too. Both have the same fields.
struct Request_Inven_Equip_Jewel_UnMount_ToInven : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint8_t jewel_slot = 0;
  void Layout(Codec& io) { io(item_DB_index, jewel_slot); }
};

struct Receive_Inven_Equip_Jewel_UnMount : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// A type of its own with the layout of its base. Keeping the two answers apart lets a handler tell
// a returned jewel from a destroyed one by the packet's type.
struct CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN_RLT : CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_RLT {};

struct Receive_Inven_Equip_Jewel_UnMount_ToInven : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// Needs no socket number: the answer's qualityGrade gives the new total of open sockets, not the
// position of one.
struct CSPACKET_INVEN_EQUIP_JEWEL_UNLOCK_INFO {
  std::uint64_t item_DB_index = 0;
  void Layout(Codec& io) { io(item_DB_index); }
};

// Opens one more jewel socket.
struct Request_Inven_Equip_Jewel_Unlock : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_JEWEL_UNLOCK_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_JEWEL_UNLOCK_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint64_t finalCashB = 0; // red cash
  std::uint8_t qualityGrade = 0; // number of open sockets after the unlocking
  void Layout(Codec& io) { io(item_DB_index, finalCashB, qualityGrade); }
};

struct Receive_Inven_Equip_Jewel_Unlock : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_JEWEL_UNLOCK_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// The ways in which a piece of equipment improves by using up another.
enum class Transcendence_Type : std::int32_t { SELECT, OPTION, GEMSOCKET, ENCHANT };

// Covers the kinds of improvement with one layout, told apart by nType. The values of
// Transcendence_Type count up from 0, so SELECT is 0 and ENCHANT is 3, and each fits into the
// byte.
struct Request_Inven_Item_Transcend : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nType = 0; // a Transcendence_Type
  std::uint64_t nItemDBIndex = 0;
  std::uint8_t nUseRateItem = 0; // 1 to use a scroll for a better chance
  std::uint8_t nUseProtectItem = 0; // 1 to use a scroll that protects the item
  // The piece to use up. It has the same type as nItemDBIndex, so mixing up the two compiles and
  // offers the wrong piece as material.
  std::uint64_t nMaterialItemDBIndex = 0;
  void Layout(Codec& io) override {
    io(nType, nItemDBIndex, nUseRateItem, nUseProtectItem, nMaterialItemDBIndex);
  }
};

// Carries the complete record of the piece, since an improvement can touch its options, its
// sockets or its enchant level.
struct Receive_Inven_Item_Transcend : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nResult = 0;
  CSPACKET_EQUIPITEMINFO rInfo;
  std::uint64_t nMaterialItemDBIndex = 0;
  void Layout(Codec& io) override { io(nResult, rInfo, nMaterialItemDBIndex); }
};

// Has neither a type nor scroll flags, unlike Request_Inven_Item_Transcend.
struct Request_Inven_Item_Transcend_Enchant : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nItemDBIndex = 0;
  std::uint64_t nMaterialItemDBIndex = 0;
  void Layout(Codec& io) override { io(nItemDBIndex, nMaterialItemDBIndex); }
};

// Reports just the final enchant level instead of a full record, so a handler has to keep the
// piece's other values as they are.
struct Receive_Inven_Item_Transcend_Enchant : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nResult = 0;
  std::uint64_t nItemDBIndex = 0;
  std::uint8_t nFinalEnchantLevel = 0;
  std::uint64_t nMaterialItemDBIndex = 0;
  void Layout(Codec& io) override { io(nResult, nItemDBIndex, nFinalEnchantLevel, nMaterialItemDBIndex); }
};

// A lost item that can still be restored.
struct CSPACKET_RESTOREBOX_ITEM_INFO {
  std::uint64_t itemGuid = 0;
  std::uint32_t itemCode = 0;
  std::uint8_t qualityGrade = 0;
  std::uint8_t itemLevel = 0;
  std::uint8_t enchantLevel = 0;
  std::uint8_t belong = 0;
  // A point in time, not a duration: the time left is this value minus the current time, and
  // comparing first avoids a wrap below 0 in unsigned arithmetic.
  std::uint64_t expireDate = 0; // seconds since 1970
  void Layout(Codec& io) {
    io(itemGuid, itemCode, qualityGrade, itemLevel, enchantLevel, belong, expireDate);
  }
};

struct Request_Inven_Equip_RestoreBox_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Inven_Equip_RestoreBox_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_RESTOREBOX_ITEM_INFO> list;
  void Layout(Codec& io) override { io.List(nCount, list); }
};

struct Request_Inven_Equip_Restore : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nItemDBIndex = 0;
  void Layout(Codec& io) override { io(nItemDBIndex); }
};

// Brings the full equipment record, which holds more than the short one in the restore list.
struct Receive_Inven_Equip_Restore : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_EQUIPITEMINFO equipItemInfo;
  void Layout(Codec& io) override { io(equipItemInfo); }
};

// Takes a lost item apart instead of restoring it.
struct Request_Inven_Restore_Equip_Disassemble : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t itemDBIndex = 0;
  void Layout(Codec& io) override { io(itemDBIndex); }
};

// Handles a single piece, so it has one id and one list; the ordinary disassembly below takes many
// pieces and returns two lists.
struct Receive_Inven_Restore_Equip_Disassemble : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t itemDBIndex = 0;
  std::uint16_t count = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost; // the materials gained
  void Layout(Codec& io) override {
    io(itemDBIndex);
    io.List(count, listCost);
  }
};

struct Request_Inven_Equip_Disassemble : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t count = 0;
  std::vector<std::uint64_t> listEquips;
  void Layout(Codec& io) override { io.List(count, listEquips); }
};

struct Receive_Inven_Equip_Disassemble : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nEquipCount = 0;
  std::vector<std::uint64_t> listEquips;
  // Counts the materials, while nEquipCount counts the pieces. Taking 3 pieces apart for 2 kinds
  // of material gives nEquipCount 3 and nCount 2.
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost; // the materials gained
  void Layout(Codec& io) override {
    io.List(nEquipCount, listEquips);
    io.List(nCount, listCost);
  }
};
