/*
 * Registers four request and answer pairs of the arena: overview, reward, start and finish of a
 * fight. The reward pair alone also passes Costs, and its answer is the one that carries items and
 * currency.
 */
#include "protocol/content/arena.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddArenaMessages(MessageTable& table) {
  table.Add<Request_Basic_Info_Combat, Receive_Basic_Info_Combat>(
      {{CM_BASIC_INFO_COMBAT, SM_BASIC_INFO_COMBAT}});
  table.Add<Request_Game_Reward_Combat, Receive_Game_Reward_Combat>(
      {{CM_GAME_REWARD_COMBAT, SM_GAME_REWARD_COMBAT}}, Costs);
  table.Add<Request_Game_Start_Combat, Receive_Game_Start_Combat>(
      {{CM_GAME_START_COMBAT, SM_GAME_START_COMBAT}});
  table.Add<Request_Game_Finish_Combat, Receive_Game_Finish_Combat>(
      {{CM_GAME_FINISH_COMBAT, SM_GAME_FINISH_COMBAT}});
}
