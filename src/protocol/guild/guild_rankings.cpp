/*
 * Registers two ranking queries, by experience and by war; the honour packets have no id and so no
 * entry here.
 */
#include "protocol/guild/guild_rankings.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildRankingMessages(MessageTable& table) {
  table.Add<Request_Rank_Guild_Exp_List, Receive_Rank_Guild_Exp_List>(
      {{CM_RANK_GUILD_EXP_LIST, SM_RANK_GUILD_EXP_LIST}});
  table.Add<Request_Rank_Guild_War_List, Receive_Rank_Guild_War_List>(
      {{CM_RANK_GUILD_WAR_LIST, SM_RANK_GUILD_WAR_LIST}});
}
