/*
 * Registers the four raid exchanges, each a client request with the server's answer.
 */
#include "protocol/guild/guild_raid.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildRaidMessages(MessageTable& table) {
  table.Add<Request_GuildRaidInfo, Receive_GuildRaidInfo>({{CM_GUILD_RAID_INFO, SM_GUILD_RAID_INFO}});
  // Unlocking and opening are entered with Costs; asking for the state and entering the open raid
  // aren't.
  table.Add<Request_GuildRaid_Unlock, Receive_GuildRaid_Unlock>(
      {{CM_GUILD_RAID_UNLOCK, SM_GUILD_RAID_UNLOCK}}, Costs);
  table.Add<Request_GuildRaid_Open, Receive_GuildRaid_Open>({{CM_GUILD_RAID_OPEN, SM_GUILD_RAID_OPEN}},
                                                            Costs);
  table.Add<Request_GuildRaid_Reserve, Receive_GuildRaid_Reserve>(
      {{CM_GUILD_RAID_RESERVE, SM_GUILD_RAID_RESERVE}});
}
