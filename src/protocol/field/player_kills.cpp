/*
 * Ties the message numbers for fights between heroes to their packet types, some of which serve
 * two numbers.
 */
#include "protocol/field/player_kills.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddPlayerKillMessages(MessageTable& table) {
  table.Add<Request_Hero_PKMode, Receive_Hero_PkMode>({{FIELD_CM_HERO_PKMODE, FIELD_SM_HERO_PKMODE}});
  table.Add<Receive_Hero_PKState_Changed>({FIELD_SM_PKSTATE_CHANGED});
  // This type and the one above differ in name by a single underscore. They share a layout but
  // stand for different messages.
  table.Add<Receive_Hero_PK_State_Changed>({SM_HERO_PKSTATE_CHAGED});
  table.Add<Receive_PKPoint_Change>({SM_HERO_PKPOINT_CHANGED});
  table.Add<Receive_Hero_CNPkTime_Changed>({SM_HERO_CNPKTIME_CHANGED});
  table.Add<Request_PK_History, Receive_PK_History>({{CM_HERO_PK_HISTORY, SM_HERO_PK_HISTORY}});
  // The request has no fields, so Request_PK_History serves here as well; its message number
  // selects the ranking instead of the history.
  table.Add<Request_PK_History, Receive_Hero_CNPK_Rank>({{CM_HERO_CNPK_RANK, SM_HERO_CNPK_RANK}});
  table.Add<Request_PKRevengeMove_CN>({CM_REVENGE_MOVE_CN}, Costs);
  table.Add<Receive_PK_Item_Drop>({SM_HERO_PK_ITEM_DROP, SM_HERO_CNPK_ITEM_DROP});
  table.Add<Receive_PK_DropItem_Get>({SM_HERO_PK_DROPITEM_GET, SM_HERO_CNPK_DROPITEM_GET});
  table.Add<Receive_PK_Item_Reward>({SM_HERO_PK_ITEM_REWARD});
  // Registered with the plain base class, so this message is known to the table but not split into
  // fields of its own.
  table.Add<ReceivePacket>({SM_HERO_PK_ITEM_DELETE});
  table.Add<Receive_PK_Result_Info>({SM_HERO_PK_RESULT});
}
