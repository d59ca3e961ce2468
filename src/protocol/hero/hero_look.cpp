/*
 * Registers the messages about worn equipment, titles and vehicles in the table that ties message
 * types to protocol ids. A row with two types pairs a request with its answer, and its ids stand
 * in the same order, CM before SM. A row with one type is a message without a partner here.
 */
#include "protocol/hero/hero_look.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddHeroLookMessages(MessageTable& table) {
  table.Add<Receive_HeroEquip>({LOBBY_SM_HEROINFO_EQUIP});
  table.Add<Receive_Field_HeroEquip>({FIELD_SM_HERO_EQUIPINFO});
  // Lobby and field have separate ids and types, although the two types share one layout.
  table.Add<Receive_Lobby_ChangeShape>({LOBBY_SM_HERO_CHANGESHAPE});
  table.Add<Receive_Field_ChangeShape>({FIELD_SM_HERO_CHANGESHAPE});
  table.Add<Request_TitleInfo, Receive_TitleInfo>({{CM_TITLE_INFO, SM_TITLE_INFO}});
  table.Add<Request_TitleChange, Receive_TitleChange>({{CM_TITLE_CHANGE, SM_TITLE_CHANGE}});
  table.Add<Receive_TitleGetNotify>({SM_TITLE_GET_NOTIFY});
  table.Add<Request_VehiclInfo, Receive_VehicleInfo>({{CM_VEHICLE_INFO, SM_VEHICLE_INFO}});
  table.Add<Request_Vehicle_Change, Receive_Vehicle_Change>({{CM_VEHICLE_CHANGE, SM_VEHICLE_CHANGE}});
  table.Add<Request_Vehicle_LevelUp, Receive_Vehicle_LevelUp>({{CM_VEHICLE_LEVELUP, SM_VEHICLE_LEVELUP}},
                                                              Costs);
  table.Add<Request_Vehicle_Upgrade, Receive_Vehicle_Upgrade>({{CM_VEHICLE_UPGRADE, SM_VEHICLE_UPGRADE}},
                                                              Costs);
  table.Add<Request_Vehicle_Summon, Receive_Vehicle_Summon>({{CM_VEHICLE_SUMMON, SM_VEHICLE_SUMMON}}, Costs);
  // Bound to the base type itself, so no fields are described for this id.
  table.Add<ReceivePacket>({SM_VEHICLE_ITEM_EQUIP});
  table.Add<Request_Vehicle_GetOn, Receive_Vehicle_GetOn>({{CM_VEHICLE_GETON, SM_VEHICLE_GETON}});
  table.Add<Request_Vehicle_GetOff, Receive_Vehicle_GetOff>({{CM_VEHICLE_GETOFF, SM_VEHICLE_GETOFF}});
}
