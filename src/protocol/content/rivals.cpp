/*
 * Pairs the two rival requests, the info query and the change, with their replies; only the change
 * carries Costs.
 */
#include "protocol/content/rivals.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddRivalMessages(MessageTable& table) {
  table.Add<Request_Rival_Info, Receive_Rival_Info>({{CM_RIVAL_INFO, SM_RIVAL_INFO}});
  table.Add<Request_Rival_Change, Receive_Rival_Change>({{CM_RIVAL_CHANGE, SM_RIVAL_CHANGE}}, Costs);
}
