/*
 * Binds the ranking packets to their protocol ids. Each ranking has its own request and answer
 * types, even where the contents are the same, so that each id pair has types of its own.
 */
#include "protocol/social/rankings.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddRankingMessages(MessageTable& table) {
  table.Add<Request_Rank_Character_Battlepower_List, Receive_Rank_Character_Battlepower_List>(
      {{CM_RANK_CHARACTER_BATTLEPOWER_LIST, SM_RANK_CHARACTER_BATTLEPOWER_LIST}});
  table.Add<Request_Rank_Character_Exp_List, Receive_Rank_Character_Exp_List>(
      {{CM_RANK_CHARACTER_EXP_LIST, SM_RANK_CHARACTER_EXP_LIST}});
  // The one ranking packet added without a request. Its rows also differ from those of the battle
  // power list, as they include the character type.
  table.Add<Receive_Rank_Character_BattlePower_All_List>({SM_RANK_CHARACTER_BATTLEPOWER_ALL_LIST});
  table.Add<Request_Rank_Combat_List, Receive_Rank_Combat_List>({{CM_RANK_COMBAT_LIST, SM_RANK_COMBAT_LIST}});
  table.Add<Request_Rank_Freebattle_List, Receive_Rank_Freebattle_List>(
      {{CM_RANK_FREEBATTLE_LIST, SM_RANK_FREEBATTLE_LIST}});
  table.Add<Request_Rank_Raid_Group_List, Receive_Rank_Raid_Group_List>(
      {{CM_RANK_RAID_GROUP_LIST, SM_RANK_RAID_GROUP_LIST}});
  table.Add<Request_Rank_Event_List, Receive_Rank_Event_List>({{CM_RANK_EVENT_LIST, SM_RANK_EVENT_LIST}});
  table.Add<Request_CNRank_List, Receive_CNRank_List>(
      {{CM_EVENT_CNRANK_LIST_COMMON, SM_EVENT_CNRANK_LIST_COMMON}});
}
