// The shortcut menu's buttons of the guild.
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "features/shortcuts/seen_war_notices.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

using enum WorldMap_CM_Protocol;

void UI_Shortcut_MMO::OnClickMyGuild() {
  // The main menu opens the guild's windows, so without it the click has no effect.
  if (UI_MainCategory::instance) UI_MainCategory::instance->OnGuildManager_MyGuild();
}

void UI_Shortcut_MMO::OnClickGuildWar() {
  if (UI_MainCategory::instance) UI_MainCategory::instance->OnGuildWar();
}

void UI_Shortcut_MMO::OnClickGuildWarNotice() {
  // The notice leads to the guild's lobby, while OnClickGuildWar opens the war itself.
  if (UI_MainCategory::instance) UI_MainCategory::instance->OnGuildLobby();
}

void UI_Shortcut_MMO::OnClickCastleAuction() {
  // Hiding the dot only changes the menu. The record of the account is what remembers that the
  // notice has been seen, so both are needed.
  ThisAccount().Of<SeenWarNotices>().ofSiege.See();
  SetDirty_GuildWarOccupyNotice(false);
  if (UI_WorldMap::instance) UI_WorldMap::instance->SendCastleAuction();
}

void UI_Shortcut_MMO::OnClickGuildWarParticipation() {
  AskOrJoin(Request_Guild_Info(CM_GUILD_INFO), {std::nullopt,
                                                [] {
                                                  // The lobby is looked up when the callback runs, not
                                                  // at the click, because it may have been closed in
                                                  // the meantime.
                                                  if (const auto lobby = UI_GuildLobbyManager::instance)
                                                    lobby->PacketResultClickedGuildWarParicipationButton();
                                                },
                                                Nothing});
}

void UI_Shortcut_MMO::OnClickGuildDonation() {
  // A player without a guild gets the tooltip and no donation window.
  if (!GuildData::IsGuild()) return ShowTooltipText("IDS_Guild_PopupMsg_NoGuild");
  OpenGuildDonation();
}

void UI_Shortcut_MMO::OnClickGuildAttendance() {
  // No callbacks are given, so nothing in this method waits for the answer.
  AskOnce(Request_Guild_Attendance_Info(CM_GUILD_ATTENDANCE_INFO), NoCallbacks());
}

void UI_Shortcut_MMO::OnClickGuildRaid() {
  AskOnce(Request_GuildRaidInfo(CM_GUILD_RAID_INFO), NoCallbacks());
}
