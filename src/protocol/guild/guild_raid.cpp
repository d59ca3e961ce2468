#include "protocol/guild/guild_raid.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildRaidMessages(MessageTable& table) {
  table.Add<Request_GuildRaidInfo>({CM_GUILD_RAID_INFO});
  table.Add<Receive_GuildRaidInfo>({SM_GUILD_RAID_INFO});
  table.Add<Request_GuildRaid_Unlock>({CM_GUILD_RAID_UNLOCK});
  table.Add<Receive_GuildRaid_Unlock>({SM_GUILD_RAID_UNLOCK});
  table.Add<Request_GuildRaid_Open>({CM_GUILD_RAID_OPEN});
  table.Add<Receive_GuildRaid_Open>({SM_GUILD_RAID_OPEN});
  table.Add<Request_GuildRaid_Reserve>({CM_GUILD_RAID_RESERVE});
  table.Add<Receive_GuildRaid_Reserve>({SM_GUILD_RAID_RESERVE});
}
