/*
 * Registers the messages of the account storage. What a player starts is a request paired with its
 * answer, the CM id before the SM id; the one row without a request reports changed amounts. Costs
 * goes with the purchase of slots and not with moving gold or items.
 */
#include "protocol/items/account_storage.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAccountStorageMessages(MessageTable& table) {
  table.Add<Request_Awarehouse_Item_Info, Receive_Awarehouse_Item_Info>(
      {{CM_AWAREHOUSE_ITEM_INFO, SM_AWAREHOUSE_ITEM_INFO}});
  table.Add<Request_Awarehouse_Slot_Buy, Receive_Awarehouse_Slot_Buy>(
      {{CM_AWAREHOUSE_SLOT_BUY, SM_AWAREHOUSE_SLOT_BUY}}, Costs);
  table.Add<Request_Awarehouse_Gold_Keep, Receive_Awarehouse_Gold_Keep>(
      {{CM_AWAREHOUSE_GOLD_KEEP, SM_AWAREHOUSE_GOLD_KEEP}});
  table.Add<Request_Awarehouse_Gold_Take, Receive_Awarehouse_Gold_Take>(
      {{CM_AWAREHOUSE_GOLD_TAKE, SM_AWAREHOUSE_GOLD_TAKE}});
  table.Add<Request_Awarehouse_Equip_Keep, Receive_Awarehouse_Equip_Keep>(
      {{CM_AWAREHOUSE_EQUIP_KEEP, SM_AWAREHOUSE_EQUIP_KEEP}});
  table.Add<Request_Awarehouse_Equip_Take, Receive_Awarehouse_Equip_Take>(
      {{CM_AWAREHOUSE_EQUIP_TAKE, SM_AWAREHOUSE_EQUIP_TAKE}});
  table.Add<Request_Awarehouse_Count_Keep, Receive_Awarehouse_Count_Keep>(
      {{CM_AWAREHOUSE_COUNT_KEEP, SM_AWAREHOUSE_COUNT_KEEP}});
  table.Add<Request_Awarehouse_Count_Take, Receive_Awarehouse_Count_Take>(
      {{CM_AWAREHOUSE_COUNT_TAKE, SM_AWAREHOUSE_COUNT_TAKE}});
  // Has no request of its own: it brings the amounts that the answers to count keep and count
  // take, which have no fields, leave out.
  table.Add<Receive_Awarehouse_CountItem_Qty_Changed>({SM_AWAREHOUSE_COUNTITEM_QTY_CHANGED});
  // The CM names are spelled SKILLBOK and the SM names SKILLBOOK, and each must match its enum.
  table.Add<Request_Awarehouse_SkillBook_Keep, Receive_Awarehouse_SkillBook_Keep>(
      {{CM_AWAREHOUSE_SKILLBOK_KEEP, SM_AWAREHOUSE_SKILLBOOK_KEEP}});
  table.Add<Request_Awarehouse_SkillBook_Take, Receive_Awarehouse_SkillBook_Take>(
      {{CM_AWAREHOUSE_SKILLBOK_TAKE, SM_AWAREHOUSE_SKILLBOOK_TAKE}});
}
