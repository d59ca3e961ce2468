/*
 * Registers the equip request, its answer and the request to equip automatically, each under an id
 * of its own.
 */
#include "protocol/equipment_wearing.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddEquipmentWearingMessages(MessageTable& table) {
  table.Add<Request_Equip_Equip>({CM_INVEN_EQUIP_EQUIP});
  table.Add<Receive_Equip_Equip>({SM_INVEN_EQUIP_EQUIP});
  table.Add<Request_Equip_AutoEquip>({CM_INVEN_EQUIP_AUTOEQUIP});
}
