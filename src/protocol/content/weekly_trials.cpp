/*
 * Ties the three request types of the weekly trials to their reply types in the message table,
 * each pair under one client id and one server id.
 */
#include "protocol/content/weekly_trials.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddWeeklyTrialMessages(MessageTable& table) {
  table.Add<Request_Basic_Info_Week, Receive_Basic_Info_Week>({{CM_BASIC_INFO_WEEK, SM_BASIC_INFO_WEEK}});
  table.Add<Request_Game_Start_Week, Receive_Game_Start_Week>({{CM_GAME_START_WEEK, SM_GAME_START_WEEK}});
  table.Add<Request_Game_Finish_Week, Receive_Game_Finish_Week>({{CM_GAME_FINISH_WEEK, SM_GAME_FINISH_WEEK}});
}
