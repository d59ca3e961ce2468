/*
 * Registers the buff messages in the message table, one receive type for one id. No request type
 * is paired with them, so they arrive as notices and not as answers.
 */
#include "protocol/hero/buffs.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_SM_Protocol;

void AddBuffMessages(MessageTable& table) {
  table.Add<Receive_Buff>({FIELD_SM_USERBUFF});
  table.Add<Receive_BuffEnd>({FIELD_SM_USERBUFF_END});
  table.Add<Receive_UserBuffStruck>({FIELD_SM_USERBUFF_STRUCK});
  table.Add<Receive_Hero_Buff_Info>({SM_HERO_BUFF_INFO});
  table.Add<Receive_Hero_Buff>({SM_HERO_BUFF});
  table.Add<Receive_Hero_Buff_Del>({SM_HERO_BUFF_DEL});
  table.Add<Receive_Hero_SpecialBuff_Infos>({SM_HERO_SPECIALBUFF_INFOS});
  table.Add<Receive_Hero_SpecialBuff_Add>({SM_HERO_SPECIALBUFF_ADD});
  table.Add<Receive_Hero_SpecialBuff_Delete>({SM_HERO_SPECIALBUFF_DEL});
  // This type is both a packet and a record, yet it is registered like the others.
  table.Add<Receive_ZoneMapBuff>({FIELD_SM_ZONE_MAPBUFF});
}
