/*
 * Registers the event messages. Most are sent by the server unasked and are added alone;
 * completing an event and asking for server kills are the two pairs, and the first of these also
 * passes Costs.
 */
#include "protocol/content/events.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddEventMessages(MessageTable& table) {
  table.Add<Receive_Event_TableInfo>({SM_EVENT_TABLE_INFO});
  table.Add<Receive_Event_Info>({SM_EVENT_INFO});
  table.Add<Receive_Event_ChangeInfo>({SM_EVENT_MISSION_CHANGE_INFO});
  table.Add<Request_Event_Complete, Receive_Event_Complete>({{CM_EVENT_COMPLETE, SM_EVENT_COMPLETE}}, Costs);
  table.Add<Request_ServerKill_Info, Receive_Event_Serverkill_Info>(
      {{CM_EVENT_SERVERKILL_INFO, SM_EVENT_SERVERKILL_INFO}});
  table.Add<Receive_HotTimeInfo>({SM_EVENT_HOTTIME_INFO});
  table.Add<Receive_HotTimeInfos>({SM_EVENT_HOTTIME_INFOS});
  table.Add<Receive_EventButton>({SM_EVENT_BUTTON_INFO});
  table.Add<Receive_EventButtons>({SM_EVENT_BUTTON_INFOS});
}
