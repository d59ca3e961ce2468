/*
 * Enters the roulette messages in the message table, each request paired with its reply under a CM
 * and an SM id. The plays and the point purchase carry Costs, while the three info queries don't.
 */
#include "protocol/content/roulettes.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddRouletteMessages(MessageTable& table) {
  table.Add<Request_Event_Roulette_Play, Receive_Event_Roulette_Play>(
      {{CM_EVENT_ROULETTE_PLAY, SM_EVENT_ROULETTE_PLAY}}, Costs);
  table.Add<Request_Event_Roulette_Point_BuyItem, Receive_Event_Roulette_Point_BuyItem>(
      {{CM_EVENT_ROULETTE_POINT_BUYITEM, SM_EVENT_ROULETTE_POINT_BUYITEM}}, Costs);
  table.Add<Request_Event_Roulette2_Info, Receive_Event_Roulette2_Info>(
      {{CM_EVENT_ROULETTE2_INFO, SM_EVENT_ROULETTE2_INFO}});
  table.Add<Request_Event_Roulette2_Play, Receive_Event_Roulette2_Play>(
      {{CM_EVENT_ROULETTE2_PLAY, SM_EVENT_ROULETTE2_PLAY}}, Costs);
  // Roulette3 has a play entry but no info entry of its own, unlike Roulette2 and Roulette6.
  table.Add<Request_Event_Roulette3_Play, Receive_Event_Roulette3_Play>(
      {{CM_EVENT_ROULETTE3_PLAY, SM_EVENT_ROULETTE3_PLAY}}, Costs);
  table.Add<Request_Event_Roulette_Free_Info, Receive_Event_Roulette_Free_Info>(
      {{CM_EVENT_ROULETTE_FREE_INFO, SM_EVENT_ROULETTE_FREE_INFO}});
  table.Add<Request_Event_Roulette6_Info, Receive_Event_Roulette6_Info>(
      {{CM_EVENT_ROULETTE6_INFO, SM_EVENT_ROULETTE6_INFO}});
  table.Add<Request_Event_Roulette6_Play, Receive_Event_Roulette6_Play>(
      {{CM_EVENT_ROULETTE6_PLAY, SM_EVENT_ROULETTE6_PLAY}}, Costs);
  // A multiple play needs its own ids and types, because its request adds a quantity and its reply
  // adds a list of results.
  table.Add<Request_Event_Roulette6_MultiPlay, Receive_Event_Roulette6_MultiPlay>(
      {{CM_EVENT_ROULETTE6_MULTIPLAY, SM_EVENT_ROULETTE6_MULTIPLAY}}, Costs);
}
