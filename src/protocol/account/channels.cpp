/*
 * Registers the messages for listing and changing channels, plus the server's notice of the
 * current one.
 */
#include "protocol/account/channels.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddChannelMessages(MessageTable& table) {
  table.Add<Request_Channel_List, Receive_Channel_List>({{LOBBY_CM_CHANNEL_LIST, LOBBY_SM_CHANNEL_LIST}});
  table.Add<Request_Channel_Change, Receive_Channel_Change>(
      {{LOBBY_CM_CHANNEL_CHANGE, LOBBY_SM_CHANNEL_CHANGE}});
  // Reuses the channel request under a second id, with no reply tied to it.
  table.Add<Request_Channel_Change>({CM_HERO_CHARACTER_CHANGE});
  table.Add<Receive_Channel_Notify>({LOBBY_SM_CHANNEL_NOTIFY});
}
