/*
 * Registers the messages of party dungeons and raids. Most are news from the server without a
 * request, so they stand alone.
 */
#include "protocol/field/field_dungeons.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddFieldDungeonMessages(MessageTable& table) {
  table.Add<Receive_Raid_Info>({SM_PORTAL_RAID_INFO});
  table.Add<Request_FieldPlayInfo, Receive_FieldPlayInfo>(
      {{CM_PORTAL_FIELDPLAY_INFO, SM_PORTAL_FIELDPLAY_INFO}});
  table.Add<Request_Indun_Ready>({FIELD_CM_INDUN_READY});
  // The reply has no type of its own, as its id says everything.
  table.Add<Request_Indun_Leave, ReceivePacket>({{FIELD_CM_INDUN_LEAVE, FIELD_SM_INDUN_LEAVE}});
  // Four ids share the plain packet type, so a receiver has to tell these events apart by id and
  // not by type.
  table.Add<ReceivePacket>(
      {FIELD_SM_INDUN_ENTER, FIELD_SM_INDUN_FAIL, FIELD_SM_INDUN_FINISH, FIELD_SM_INDUN_PREPARED});
  table.Add<Receive_Indun_Start>({FIELD_SM_INDUN_START});
  table.Add<Receive_Indun_Success>({FIELD_SM_INDUN_SUCCESS});
  table.Add<Receive_Indun_Success_Private>({SM_INDUN_SUCCESS_PRIVATE});
  table.Add<Receive_Indun_AddCondition_Info>({FIELD_SM_INDUN_ADDCONDITIONINFO});
  table.Add<Receive_Indun_AddCondition_Changed>({FIELD_SM_INDUN_ADDCONDITION_CHANGED});
  table.Add<Receive_Indun_Contribution>({SM_INDUN_CONTRIBUTION});
}
