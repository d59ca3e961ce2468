/*
 * Registers the requests for developing war units, each with its answer, in the caller's table.
 * Levelling up, unlocking and injecting are entered with Costs; selecting a unit, changing and
 * asking for the towers aren't.
 */
#include "protocol/guild/guild_strength.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildStrengthMessages(MessageTable& table) {
  table.Add<Request_Guild_Setting_Unit, Receive_Guild_Setting_Unit>(
      {{CM_GUILD_SETTING_UNIT, SM_GUILD_SETTING_UNIT}});
  table.Add<Request_Guild_Level_Up_Unit, Receive_Guild_Level_Up_Unit>(
      {{CM_GUILD_LEVEL_UP_UNIT, SM_GUILD_LEVEL_UP_UNIT}}, Costs);
  table.Add<Request_Guild_Unlock_Unit, Receive_Guild_Unlock_Unit>(
      {{CM_GUILD_UNLOCK_UNIT, SM_GUILD_UNLOCK_UNIT}}, Costs);
  table.Add<Request_Guild_Injection_Unit, Receive_Guild_Injection_Unit>(
      {{CM_GUILD_INJECTION_UNIT, SM_GUILD_INJECTION_UNIT}}, Costs);
  // Neither packet has fields of its own, so the exchange says no more than its ids do.
  table.Add<Request_Guild_Change_Unit, Receive_Guild_Change_Unit>(
      {{CM_GUILD_CHANGE_UNIT, SM_GUILD_CHANGE_UNIT}});
  table.Add<Request_Guild_Tower_Info, Receive_Guild_Tower_Info>({{CM_GUILD_TOWER_INFO, SM_GUILD_TOWER_INFO}});
}
