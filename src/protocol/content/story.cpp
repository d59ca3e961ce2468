/*
 * Pairs the four story requests with their replies: basic info, theme reward, stage start and
 * stage finish. The theme reward is the only one of them that carries Costs.
 */
#include "protocol/content/story.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddStoryMessages(MessageTable& table) {
  table.Add<Request_Basic_Info_Grow, Receive_Basic_Info_Grow>({{CM_BASIC_INFO_GROW, SM_BASIC_INFO_GROW}});
  table.Add<Request_Game_Theme_reward_Grow, Receive_Game_Theme_reward_Grow>(
      {{CM_GAME_THEME_REWARD_GROW, SM_GAME_THEME_REWARD_GROW}}, Costs);
  table.Add<Request_Game_Start_Grow, Receive_Game_Start_Grow>({{CM_GAME_START_GROW, SM_GAME_START_GROW}});
  table.Add<Request_Game_Finish_Grow, Receive_Game_Finish_Grow>({{CM_GAME_FINISH_GROW, SM_GAME_FINISH_GROW}});
}
