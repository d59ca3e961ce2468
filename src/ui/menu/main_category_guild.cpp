// The main menu's ways to the guild. Most ask the server first.
#include "core/common_method.h"
#include "core/events/event_manager.h"
#include "core/global_util.h"
#include "entry/scene_name.h"
#include "features/guild/guild_data.h"
#include "features/guild/guild_events.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "features/quest/quest_guide_manager.h"
#include "net/ask_once.h"
#include "net/packet_process_result.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/records/guild_records.h"
#include "protocol/field/travel.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "ui/hub/opening.h"
#include "ui/menu/menu_guards.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/tell_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr int guildWarButtonEvent = 2;

// Sends the request and waits for the reply of that name, which has to be the one that answers it.
// The callbacks are captured by value because they run after this function has returned. Without a
// packet manager nothing is sent, and neither `then` nor `refused` is called.
void Ask(RequestPacket&& request, std::string_view reply, const std::function<void()>& then,
         const std::function<void()>& refused = {}) {
  if (!WorldMap_PacketManager::instance) return;
  SendRequest(request);
  ExceptionFunction onRefusal;
  // Wrapped only if there is one: a wrapper around an empty function would look like a handler and
  // throw when it is called.
  if (refused) onRefusal = [refused](Ref_CmdResult) { refused(); };
  PacketProcessResult::RegisterCallBack(
      reply, UI_MainCategory::instance, [then](const auto&) { then(); }, onRefusal);
}

void AskForGuild(const std::function<void()>& then, const std::function<void()>& refused = {}) {
  Ask(Request_Guild_Info(CM_GUILD_INFO), "SM_GUILD_INFO", then, refused);
}

void AskForApplications(const std::function<void()>& then) {
  Ask(Request_Guild_Member_Approval_Myinfo(CM_GUILD_MEMBER_APPROVAL_MYINFO),
      "SM_GUILD_MEMBER_APPROVAL_MYINFO", then);
}

} // namespace

// The guild name that is known locally only decides whether to ask at all. The warp waits for the
// server's guild info, and a refusal closes the event.
void UI_MainCategory::OnGuildLobby() {
  if (RefusedByPartyMove()) {
    SceneChange = false; // the player stays, and needs his HUD
    return;
  }
  if (CommonMethod::GetLocalPlayerGuildName().empty()) {
    TellPlayer("IDS_Guild_PopupMsg_NoGuild");
    return CloseEvent();
  }
  AskForGuild([this] { WarpToGuildLobby(); }, [this] { CloseEvent(); });
}

void UI_MainCategory::WarpToGuildLobby() {
  if (!WorldMap_PacketManager::instance) return;
  // Tested here and not at the click, since the hero may have got into a fight or died while the
  // reply was on its way. Only a fight gets a message; a dead hero just closes the event.
  if (const auto hero = FieldHero(); hero && (hero->IsBattleState || hero->IsDead())) {
    if (hero->IsBattleState) hero->BattleStateMessage(2);
    return CloseEvent();
  }
  // Ends the guided walk before the warp is requested, so that it doesn't go on steering the hero
  // meanwhile.
  ResetNavController();
  if (const auto guide = QuestGuideManager::instance)
    guide->Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, -1, false, false);
  Request_DungeonPortalWarp request(CM_MAP_DUNGEON_PORTALWARP);
  request.nRegionCode = guildLobbyRegion;
  // After an answer the event stays open, as the warp is under way. With any other end the player
  // remains here, so it is closed.
  const auto stay = [this](AskEnd end) {
    if (end != AskEnd::Answered) CloseEvent();
  };
  // Either of the two region warp replies counts as the answer. If AskOnce turns the request down
  // right away, the event is closed here.
  if (!AskOnce(request, {*this, stay}, {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP})) CloseEvent();
}

// If the player has no guild when the info arrives, it is dropped and he gets a message instead of
// the window.
void UI_MainCategory::PacketResultClickedGuild(const Receive_Guild_Info& param) {
  if (!GuildData::IsGuild()) return TellPlayer("IDS_Guild_IsNotJoin");
  CommonMethod::CreateEventOpenGuildInfo(std::make_shared<RES_GuildInfoDataContainer>(param));
}

void UI_MainCategory::OnGuildManager_MyGuild() {
  SetGuildData();
  AdvanceTutorial();
}

// Members ask for their guild's info, others for their own applications. Both raise the same
// event, and only once the reply has come, so the window doesn't open on a mere click.
void UI_MainCategory::SetGuildData() {
  const auto open = [] { RaiseGuild(GuildEvent::Open); };
  GuildData::IsGuild() ? AskForGuild(open) : AskForApplications(open);
}

// Works only inside the guild lobby; in other scenes the click is ignored without a message.
void UI_MainCategory::OnGuildWar() {
  if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::GUILDLOBBY) return;
  if (StandsStillAsMember())
    EventManager::instance().CreateEventRegister(eEventMainKey::EMK_GUILD_LOBBY, guildWarButtonEvent);
}

void UI_MainCategory::OnGuildWar_Strength() {
  OpenGuildStrength();
}
