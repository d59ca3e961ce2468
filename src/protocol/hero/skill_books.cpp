#include "protocol/hero/skill_books.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddSkillBookMessages(MessageTable& table) {
  table.Add<Receive_Inven_SkillBook_Info>({SM_INVEN_SKILLBOOK_INFO});
  table.Add<Request_Inven_SkillBook_EquipItem>({CM_INVEN_SKILLBOOK_EQUIPITEM});
  table.Add<Receive_Inven_SkillBook_EquipItem>({SM_INVEN_SKILLBOOK_EQUIPITEM});
  table.Add<Request_Inven_SkillBook_UnEquipItem>({CM_INVEN_SKILLBOOK_UNEQUIPITEM});
  table.Add<Receive_Inven_SkillBook_UnEquipItem>({SM_INVEN_SKILLBOOK_UNEQUIPITEM});
  table.Add<Request_Inven_SkillBook_SellItem>({CM_INVEN_SKILLBOOK_SELLITEM});
  table.Add<Receive_Inven_SkillBook_SellItem>({SM_INVEN_SKILLBOOK_SELLITEM});
}
