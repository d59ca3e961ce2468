/*
 * Registers the two exchanges about hostile guilds in the message table, each as a request type
 * and a reply type with their pair of ids.
 */
#include "protocol/guild/hostile_guilds.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddHostileGuildMessages(MessageTable& table) {
  table.Add<RequestGuildHostileList, ReceiveGuildHostileList>(
      {{CM_GUILD_HOSTILE_LIST, SM_GUILD_HOSTILE_LIST}});
  table.Add<RequestGuildHostileSet, ReceiveGuildHostileSet>({{CM_GUILD_HOSTILE_SET, SM_GUILD_HOSTILE_SET}});
}
