/*
 * Registers the messages that improve, restore and take apart equipment, and builds the request
 * that rerolls chosen options. Apart from the restore list, which only reads, the rows carry the
 * Costs mark.
 */
#include "protocol/items/equipment_upgrade.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddEquipmentUpgradeMessages(MessageTable& table) {
  table.Add<Request_Inven_Equip_Enchant, Receive_Inven_Equip_Enchant>(
      {{CM_INVEN_EQUIP_ENCHANT, SM_INVEN_EQUIP_ENCHANT}}, Costs);
  table.Add<Request_Inven_Equip_LevelUp, Receive_Inven_Equip_LevelUp>(
      {{CM_INVEN_EQUIP_LEVELUP, SM_INVEN_EQUIP_LEVELUP}}, Costs);
  table.Add<Request_Inven_Equip_Upgrade, Receive_Inven_Equip_Upgrade>(
      {{CM_INVEN_EQUIP_UPGRADE, SM_INVEN_EQUIP_UPGRADE}}, Costs);
  table.Add<Request_Inven_Equip_Option_Change, Receive_Inven_Equip_Option_Change>(
      {{CM_INVEN_EQUIP_OPTION_CHANGE, SM_INVEN_EQUIP_OPTION_CHANGE}}, Costs);
  table.Add<Request_Inven_Equip_Option_Unlock, Receive_Inven_Equip_Option_Unlock>(
      {{CM_INVEN_EQUIP_OPTION_UNLOCK, SM_INVEN_EQUIP_OPTION_UNLOCK}}, Costs);
  table.Add<Request_Inven_Equip_Jewel_Mount, Receive_Inven_Equip_Jewel_Mount>(
      {{CM_INVEN_EQUIP_JEWEL_MOUNT, SM_INVEN_EQUIP_JEWEL_MOUNT}}, Costs);
  table.Add<Request_Inven_Equip_Jewel_UnMount, Receive_Inven_Equip_Jewel_UnMount>(
      {{CM_INVEN_EQUIP_JEWEL_UNMOUNT, SM_INVEN_EQUIP_JEWEL_UNMOUNT}}, Costs);
  // Uses the same request type as the row above, since both need just the item and the socket. The
  // id alone tells the two apart, so the sender must construct the request with the right one.
  table.Add<Request_Inven_Equip_Jewel_UnMount, Receive_Inven_Equip_Jewel_UnMount_ToInven>(
      {{CM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN, SM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN}}, Costs);
  table.Add<Request_Inven_Equip_Jewel_Unlock, Receive_Inven_Equip_Jewel_Unlock>(
      {{CM_INVEN_EQUIP_JEWEL_UNLOCK, SM_INVEN_EQUIP_JEWEL_UNLOCK}}, Costs);
  table.Add<Request_Inven_Item_Transcend, Receive_Inven_Item_Transcend>(
      {{CM_INVEN_ITEM_TRANSCEND, SM_INVEN_ITEM_TRANSCEND}}, Costs);
  table.Add<Request_Inven_Item_Transcend_Enchant, Receive_Inven_Item_Transcend_Enchant>(
      {{CM_INVEN_ITEM_TRANSCEND_ENCHANT, SM_INVEN_ITEM_TRANSCEND_ENCHANT}}, Costs);
  table.Add<Request_Inven_Equip_RestoreBox_List, Receive_Inven_Equip_RestoreBox_List>(
      {{CM_INVEN_EQUIP_RESTOREBOX_LIST, SM_INVEN_EQUIP_RESTOREBOX_LIST}});
  table.Add<Request_Inven_Equip_Restore, Receive_Inven_Equip_Restore>(
      {{CM_INVEN_EQUIP_RESTORE, SM_INVEN_EQUIP_RESTORE}}, Costs);
  table.Add<Request_Inven_Restore_Equip_Disassemble, Receive_Inven_Restore_Equip_Disassemble>(
      {{CM_INVEN_RESTORE_EQUIP_DISASSEMBLE, SM_INVEN_RESTORE_EQUIP_DISASSEMBLE}}, Costs);
  table.Add<Request_Inven_Equip_Disassemble, Receive_Inven_Equip_Disassemble>(
      {{CM_INVEN_EQUIP_DISASSEMBLE, SM_INVEN_EQUIP_DISASSEMBLE}}, Costs);
}

// Turns a list of slot numbers into the seven flags that the message carries. The flags start at
// 0, so an empty list selects nothing, and naming a slot twice has the same effect as naming it
// once. Slots 0, 2 and 9 give 1, 0, 1, 0, 0, 0, 0, because 9 lies outside the array.
Request_Inven_Equip_Option_Change::Request_Inven_Equip_Option_Change(WorldMap_CM_Protocol id,
                                                                     std::uint64_t item,
                                                                     const std::vector<int>& slots)
    : RequestPacket(id) {
  info.item_DB_index = item;
  for (const int slot : slots) {
    // std::ssize gives a signed size, so the comparison with the signed slot involves no
    // conversion to unsigned. The test for negative numbers comes first and keeps -1 from indexing
    // in front of the array.
    if (slot >= 0 && slot < std::ssize(info.option_slot)) info.option_slot[slot] = 1;
  }
}
