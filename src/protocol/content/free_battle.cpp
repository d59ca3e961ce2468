/*
 * Registers the free battle messages. What the player asks for is added as pairs of request and
 * answer: the overview, the reward, entry to the zone and the list of fighters. The event time and
 * the changes of kills, scores and head count are server messages without a request, so a client
 * must be ready for them at any moment.
 */
#include "protocol/content/free_battle.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddFreeBattleMessages(MessageTable& table) {
  table.Add<Receive_FreeBattle_EventTime>({SM_FREEBATTLE_EVENTTIME});
  table.Add<Request_FreeBattle_Info, Receive_FreeBattle_Info>({{CM_FREEBATTLE_INFO, SM_FREEBATTLE_INFO}});
  // The one pair here that passes Costs; its answer brings gold, cash and items.
  table.Add<Request_FreeBattle_Reward, Receive_FreeBattle_Reward>(
      {{CM_FREEBATTLE_REWARD, SM_FREEBATTLE_REWARD}}, Costs);
  table.Add<Request_FreeBattle_Enter_PvpZone, Receive_FreeBattle_Enter_PvpZone>(
      {{CM_FREEBATTLE_ENTER_PVPZONE, SM_FREEBATTLE_ENTER_PVPZONE}});
  table.Add<Receive_FreeBattle_AllUserInfo>({SM_FREEBATTLE_ALL_USERINFO});
  table.Add<Receive_FreeBattle_KillCount_Changed>({SM_FREEBATTLE_KILLCOUNT_CHANGED});
  table.Add<Receive_FreeBattle_Score_Changed>({SM_FREEBATTLE_SCORE_CHANGED});
  table.Add<Request_FreeBattle_User_Info_List, Receive_FreeBattle_User_Info_List>(
      {{CM_FREEBATTLE_USER_INFO_LIST, SM_FREEBATTLE_USER_INFO_LIST}});
  table.Add<Receive_FreeBattle_Room_User_Count>({SM_FREEBATTLE_ROOM_USER_COUNT});
}
