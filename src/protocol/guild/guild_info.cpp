/*
 * Ties the message numbers for reading, searching, founding and editing guilds to their packet
 * types. Every request here has a reply, and the last three messages are news about heroes that
 * arrives without one.
 */
#include "protocol/guild/guild_info.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildInfoMessages(MessageTable& table) {
  table.Add<Request_Guild_Info, Receive_Guild_Info>({{CM_GUILD_INFO, SM_GUILD_INFO}});
  table.Add<Request_Guild_Search, Receive_Guild_Search>({{CM_GUILD_SEARCH, SM_GUILD_SEARCH}});
  // Founding a guild and renaming it are the two requests here that are registered with Costs.
  table.Add<Request_Guild_Regist, Receive_Guild_Regist>({{CM_GUILD_REGIST, SM_GUILD_REGIST}}, Costs);
  // Covers mark, way of joining and texts. The name isn't part of it and has its own message
  // below.
  table.Add<Request_Guild_Info_Modify, Receive_Guild_Info_Modify>(
      {{CM_GUILD_INFO_MODIFY, SM_GUILD_INFO_MODIFY}});
  table.Add<Request_Guild_Name_Change, Receive_Guild_Name_Change>(
      {{CM_GUILD_NAME_CHANGE, SM_GUILD_NAME_CHANGE}}, Costs);
  table.Add<Request_Guild_Opponent_Info, Receive_Guild_Opponent_Info>(
      {{CM_GUILD_OPPONENT_INFO, SM_GUILD_OPPONENT_INFO}});
  table.Add<Request_Guild_Bookmark_List, Receive_Guild_Bookmark_List>(
      {{CM_GUILD_BOOKMARK_LIST, SM_GUILD_BOOKMARK_LIST}});
  table.Add<Request_Guild_Bookmark_Regist, Receive_Guild_Bookmark_Regist>(
      {{CM_GUILD_BOOKMARK_REGIST, SM_GUILD_BOOKMARK_REGIST}});
  table.Add<Request_Guild_Bookmark_Delete, Receive_Guild_Bookmark_Delete>(
      {{CM_GUILD_BOOKMARK_DELETE, SM_GUILD_BOOKMARK_DELETE}});
  table.Add<Receive_HeroGuildInfo>({SM_HERO_GUILD_INFO});
  // Other players' guilds have their own type, since that message must say which hero it is about.
  table.Add<Receive_HeroGuildInfo_For_Other>({SM_HERO_GUILD_INFO_FOR_OTHER});
  table.Add<Receive_HeroGuild_Leave>({SM_HERO_GUILD_LEAVE});
}
