/*
 * Registers the messages about what a hero wears and how it shows. Just one of them, freeing an
 * item from its binding, has the Costs mark; the others change a choice or a setting.
 */
#include "protocol/items/equipment_wearing.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddEquipmentWearingMessages(MessageTable& table) {
  table.Add<Request_Equip_Equip, Receive_Equip_Equip>({{CM_INVEN_EQUIP_EQUIP, SM_INVEN_EQUIP_EQUIP}});
  table.Add<Request_EquipItem_UnEquip, Receive_EquipItem_UnEquip>(
      {{CM_EQUIPITEM_UNEQUIP, SM_EQUIPITEM_UNEQUIP}});
  table.Add<Request_Equip_AutoEquip, Receive_Equip_AutoEquip>(
      {{CM_INVEN_EQUIP_AUTOEQUIP, SM_INVEN_EQUIP_AUTOEQUIP}});
  table.Add<Request_EquipItem_Set_Change, Receive_EquipItem_Set_Change>(
      {{CM_EQUIPITEM_SET_CHANGE, SM_EQUIPITEM_SET_CHANGE}});
  table.Add<Request_Inven_Costume_Setting_Change, Receive_Inven_Costume_Setting_Change>(
      {{CM_INVEN_COSTUME_SETTING_CHANGE, SM_INVEN_COSTUME_SETTING_CHANGE}});
  table.Add<Request_Inven_Equip_ItemLock, Receive_Inven_Equip_ItemLock>(
      {{CM_INVEN_EQUIP_ITEMLOCK, SM_INVEN_EQUIP_ITEMLOCK}});
  table.Add<Reuqest_Inven_Equip_Unbelong, Receive_Inven_Equip_Unbelong>(
      {{CM_INVEN_EQUIP_UNBELONG, SM_INVEN_EQUIP_UNBELONG}}, Costs);
  // Registered without a request. It names a hero by object id, so a handler must look up whom it
  // concerns instead of assuming the player's own hero.
  table.Add<Receive_ChangeEnchantEffect>({SM_HERO_SHAPEEFFECT_CHANGED});
}
