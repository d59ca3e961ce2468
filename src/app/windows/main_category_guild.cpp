// The main menu's entries for guilds. Most of them send a request first.
#include "features/guild/ui_guild_manager.h"
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "features/quest/quest_guide_manager.h"
#include "net/ask_once.h"
#include "net/world_map_packet_manager.h"
#include "player/social/guild_data.h"
#include "protocol/field/travel.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "ui/hub/page.h"
#include "ui/menu/menu_guards.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_field_manager.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void UI_MainCategory::OnGuildLobby() {
  if (BlockedByPartyMove()) {
    SceneChange = false; // the player stays here and needs the HUD
    return;
  }
  if (!GuildData::IsGuild()) {
    ShowTooltipText("IDS_Guild_PopupMsg_NoGuild");
    return CloseEvent();
  }
  const auto stay = [this] { CloseEvent(); };
  if (!AskOrJoin(Request_Guild_Info(CM_GUILD_INFO), {*this, [this] { WarpToGuildLobby(); }, stay})) stay();
}

void UI_MainCategory::WarpToGuildLobby() {
  if (!WorldMap_PacketManager::instance) return;
  const auto field = WorldMap_FieldManager::instance;
  if (field && (field->GetLocalPlayerBattleState() || field->GetLocalPlayerDie())) return CloseEvent();
  ResetNavController();
  if (const auto guide = QuestGuideManager::instance)
    guide->Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK);
  Request_DungeonPortalWarp request(CM_MAP_DUNGEON_PORTALWARP);
  request.nRegionCode = guildLobbyRegion;
  const auto stay = [this] { CloseEvent(); };
  if (!AskOnce(request, {.owner = *this, .answered = Nothing, .otherwise = stay},
               {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP}))
    stay();
}

void UI_MainCategory::OnGuildManager_MyGuild() {
  SetGuildData();
}

void UI_MainCategory::SetGuildData() {
  const auto open = [] {
    if (!OpensTooLate()) UI_GuildManager::instance->Open();
  };
  const AskCallbacks opens{instance, open, Nothing};
  if (GuildData::IsGuild())
    AskOrJoin(Request_Guild_Info(CM_GUILD_INFO), opens);
  else
    AskOrJoin(Request_Guild_Member_Approval_Myinfo(CM_GUILD_MEMBER_APPROVAL_MYINFO), opens);
}

void UI_MainCategory::OnGuildWar() {
  const auto lobby = UI_GuildLobbyManager::instance;
  if (lobby && RequireGuild()) lobby->EventClickedGuildWarButton();
}

void UI_MainCategory::OnGuildWar_Strength() {
  OpenGuildStrength();
}
