/*
 * Pairs the tower's three requests, basic info, start and finish, with their replies; none carries
 * Costs, and there is no theme reward as in the story.
 */
#include "protocol/content/trial_tower.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddTrialTowerMessages(MessageTable& table) {
  table.Add<Request_Basic_Info_Endless, Receive_Basic_Info_Endless>(
      {{CM_BASIC_INFO_ENDLESS, SM_BASIC_INFO_ENDLESS}});
  table.Add<Request_Game_Start_Endless, Receive_Game_Start_Endless>(
      {{CM_GAME_START_ENDLESS, SM_GAME_START_ENDLESS}});
  table.Add<Request_Game_Finish_Endless, Receive_Game_Finish_Endless>(
      {{CM_GAME_FINISH_ENDLESS, SM_GAME_FINISH_ENDLESS}});
}
