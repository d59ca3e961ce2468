#include "protocol/guild/hostile_guilds.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddHostileGuildMessages(MessageTable& table) {
  table.Add<RequestGuildHostileList>({CM_GUILD_HOSTILE_LIST});
  table.Add<ReceiveGuildHostileList>({SM_GUILD_HOSTILE_LIST});
  table.Add<RequestGuildHostileSet>({CM_GUILD_HOSTILE_SET});
  table.Add<ReceiveGuildHostileSet>({SM_GUILD_HOSTILE_SET});
}
