/*
 * Pairs the four sealed memory requests with their replies: basic info, theme reward, stage start
 * and stage finish. Only the theme reward carries Costs; starting and finishing a stage are
 * entered without it.
 */
#include "protocol/content/sealed_memories.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddSealedMemoryMessages(MessageTable& table) {
  table.Add<Request_Basic_Info_Memory, Receive_Basic_Info_Memory>(
      {{CM_BASIC_INFO_MEMORY, SM_BASIC_INFO_MEMORY}});
  table.Add<Request_Game_Theme_reward_Memory, Receive_Game_Theme_reward_Memory>(
      {{CM_GAME_THEME_REWARD_MEMORY, SM_GAME_THEME_REWARD_MEMORY}}, Costs);
  table.Add<Request_Game_Start_Memory, Receive_Game_Start_Memory>(
      {{CM_GAME_START_MEMORY, SM_GAME_START_MEMORY}});
  table.Add<Request_Game_Finish_Memory, Receive_Game_Finish_Memory>(
      {{CM_GAME_FINISH_MEMORY, SM_GAME_FINISH_MEMORY}});
}
