/*
 * Enters the messages shared by the single-player modes and the tutorials. Leaving a dungeon and
 * finishing a tutorial have no reply type, the tutorial list has no request type, and only
 * Request_Game_Freeuse_Init carries Costs.
 */
#include "protocol/content/single_play.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddSinglePlayMessages(MessageTable& table) {
  table.Add<Request_Dungeon_Leave>({CM_DUNGEON_LEAVE});
  table.Add<Request_Dungeon_Resurrection, Receive_Dungeon_Resurrection>(
      {{CM_DUNGEON_RESURRECTION, SM_DUNGEON_RESURRECTION}});
  table.Add<Request_Game_Freeuse_Init, Receive_Game_Freeuse_Init>(
      {{CM_GAME_FREEUSE_INIT, SM_GAME_FREEUSE_INIT}}, Costs);
  table.Add<Receive_Tutorial_List>({SM_TUTORIAL_LIST});
  table.Add<Request_Tutorial_Save, Receive_Tutorial_Save>({{CM_TUTORIAL_SAVE, SM_TUTORIAL_SAVE}});
  table.Add<Request_Game_Finish_Tutorial>({CM_GAME_FINISH_TUTORIAL});
}
