/*
 * Registers the skill book messages: the list, which has no request here, and equipping,
 * unequipping and selling as pairs of request and answer. Of these, selling is the one registered
 * with Costs.
 */
#include "protocol/hero/skill_books.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddSkillBookMessages(MessageTable& table) {
  table.Add<Receive_Inven_SkillBook_Info>({SM_INVEN_SKILLBOOK_INFO});
  table.Add<Request_Inven_SkillBook_EquipItem, Receive_Inven_SkillBook_EquipItem>(
      {{CM_INVEN_SKILLBOOK_EQUIPITEM, SM_INVEN_SKILLBOOK_EQUIPITEM}});
  table.Add<Request_Inven_SkillBook_UnEquipItem, Receive_Inven_SkillBook_UnEquipItem>(
      {{CM_INVEN_SKILLBOOK_UNEQUIPITEM, SM_INVEN_SKILLBOOK_UNEQUIPITEM}});
  table.Add<Request_Inven_SkillBook_SellItem, Receive_Inven_SkillBook_SellItem>(
      {{CM_INVEN_SKILLBOOK_SELLITEM, SM_INVEN_SKILLBOOK_SELLITEM}}, Costs);
}
