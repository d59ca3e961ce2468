/*
 * Enters the guild war messages in the caller's table, first the client requests with their
 * answers and then the messages that come from the server alone. No entry here is made with Costs.
 * The ids come unqualified from two enums through the using enum lines, CM_ for the client's and
 * SM_ for the server's.
 */
#include "protocol/guild/guild_war.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildWarMessages(MessageTable& table) {
  table.Add<Request_Guild_War_Entry, Receive_Guild_War_Entry>({{CM_GUILD_WAR_ENTRY, SM_GUILD_WAR_ENTRY}});
  table.Add<Request_Guild_War_Absence, Receive_Guild_War_Absence>(
      {{CM_GUILD_WAR_ABSENCE, SM_GUILD_WAR_ABSENCE}});
  table.Add<Request_Guild_War_Participation, Receive_Guild_War_Participation>(
      {{CM_GUILD_WAR_PARTICIPATION, SM_GUILD_WAR_PARTICIPATION}});
  table.Add<Request_Guild_War_Participation_Info, Receive_Guild_War_Participation_Info>(
      {{CM_GUILD_WAR_PARTICIPATION_INFO, SM_GUILD_WAR_PARTICIPATION_INFO}});
  table.Add<Request_Guild_War_Cancel, Receive_Guild_War_Cancel>({{CM_GUILD_WAR_CANCEL, SM_GUILD_WAR_CANCEL}});
  // Not the same as the battle result further down, which has its own types and ids; the compiler
  // wouldn't notice if the ids of the two were swapped.
  table.Add<Request_Guild_War_Result, Receive_Guild_War_Result>({{CM_GUILD_WAR_RESULT, SM_GUILD_WAR_RESULT}});
  table.Add<Request_Guild_War_Status, Receive_Guild_War_Status>({{CM_GUILD_WAR_STATUS, SM_GUILD_WAR_STATUS}});
  table.Add<Request_Guild_War_Cheatkey, Receive_Guild_War_Cheatkey>(
      {{CM_GUILD_WAR_CHEATKEY, SM_GUILD_WAR_CHEATKEY}});
  table.Add<Request_Guild_War_Tower_Setting, Receive_Guild_War_Tower_Setting>(
      {{CM_GUILD_WAR_TOWER_SETTING, SM_GUILD_WAR_TOWER_SETTING}});
  table.Add<Request_Guild_War_Battle_Start, Receive_Guild_War_Battle_Start>(
      {{CM_GUILD_WAR_BATTLE_START, SM_GUILD_WAR_BATTLE_START}});
  table.Add<Request_Guild_War_Battle_Result, Receive_Guild_War_Battle_Result>(
      {{CM_GUILD_WAR_BATTLE_RESULT, SM_GUILD_WAR_BATTLE_RESULT}});
  // From here on an entry has one type and one id: these messages have no request, so a receiver
  // can't wait for them as answers.
  table.Add<Receive_GuildWarInfo>({SM_GUILD_WAR_INFO});
  table.Add<Receive_GuildWarUserBattleStart>({SM_GUILD_WAR_USER_BATTLE_START});
  table.Add<Receive_GuildWarUserWinLose>({SM_GUILD_WAR_USER_WIN_LOSE});
  table.Add<Receive_GuildWarRegularReport>({SM_GUILD_WAR_REGULAR_REPORT});
}
