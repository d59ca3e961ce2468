/*
 * Runs the guild war window: it passes the data of `UI_GuildWarData` to the panels, sends the
 * player's requests and decides when he must leave. A change of the war arrives in `ShowWar`,
 * which either redraws the open panels or ends the window. When the time of a phase runs out,
 * `OnFrame` asks the server for the new status, and after a reconnect `AskForWar` loads the whole
 * war again. `isOver` is shared by the ways in which the window can end, so that only the first of
 * them takes effect.
 */
#include "stage/guild_war/ui_guild_war_manager.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "engine/scene/kind.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/changes.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/guild_war_messages.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/guild_war/ui_guild_war_field.h"
#include "stage/guild_war/ui_guild_war_panel_combat_situation.h"
#include "stage/guild_war/ui_guild_war_panel_defence_allocate.h"
#include "stage/guild_war/ui_guild_war_panel_status.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"

COMPONENT(UI_GuildWarManager);

using enum WorldMap_CM_Protocol;

namespace {

constexpr std::chrono::minutes lastAttack{3}; // time before the battle's end after which no attack can begin
constexpr double secondsBetweenQuestions = 1;

// The states in which the window stays open. In any other state `ShowWar` ends it, and `OnFrame`
// stops asking for the status.
bool IsAtWar(GuildWarState state) {
  return state == GuildWarState::MAINTENANCE || state == GuildWarState::BATTLE_START ||
         state == GuildWarState::BATTLE;
}

// Returns the text key of the first reason against an attack, or an empty view if there is none.
// The phase is checked first, then the target, then the time.
std::string_view RefusalOf(const UI_GuildWarData::GuildMember& target) {
  if (UI_GuildWarData::GetGuildWarState() != GuildWarState::BATTLE) return "IDS_GuildWar_Msg_AttackFail";
  if (target.IsDuringBattle()) return "IDS_GuildWar_Msg_Underattack";
  // Looked up by name, because `target` is a copy of the member and not the entry in his guild's
  // list.
  if (UI_GuildWarData::GetLoseScore(target.nick_name) >= UI_GuildWarData::MAX_SCORE)
    return "IDS_GuildWar_Retry";
  // Exactly three minutes left is already too late.
  if (UI_GuildWarData::GetRemaindTime() <= lastAttack) return "SysMsg_three_minutes_youcannot_continue_fight";
  return {};
}

} // namespace

void UI_GuildWarManager::Describe(Kind<UI_GuildWarManager>& kind) {
  using Self = UI_GuildWarManager;
  kind.Order(1); // start this after its panels
  kind.Widget("Panel_TopMenu", &Self::topMenu);
  kind.Widget("Field/Sides", &Self::fields);
  kind.Widget("Status", &Self::head);
  kind.Widget("CombatSituation", &Self::situation);
  kind.Widget("Defence", &Self::defence);
}

void UI_GuildWarManager::OnCreate() {
  instance = *this;
  showsEnemyField = !UI_GuildWarData::selected_friendly_field;
  OnChange(*this, Change::GuildWar, [this] { ShowWar(); });
  // `isOver` is set only if the guild is really gone. It then also keeps `ShowEnd` from opening
  // its popup on the way to the lobby.
  OnChange(*this, Change::Guild, [this] {
    if (!GuildData::IsGuild() && !std::exchange(isOver, true)) topMenu->OnClickGotoLobby(); // expelled
  });
  // This handler isn't tied to the window as those above are, so it holds a reference and checks
  // it before use.
  HandleMessagesInGuildWar([window = Ref(*this)] {
    if (window) window->AskForWar();
  });
}

void UI_GuildWarManager::OnStart() {
  topMenu->SetPageName("IDS_GuildWar_MenuTitle_GuildWar");
  topMenu->backMenu = [window = Ref(*this)] {
    if (window) window->SetBackButtonToLobby();
  };
  ShowField();
  Refresh();
  // The war has ended while the window was loading.
  if (!IsAtWar(UI_GuildWarData::GetGuildWarState())) ShowEnd();
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOBBY_BGM, true);
}

void UI_GuildWarManager::OnFrame() {
  // The remaining time turns negative once the phase should be over, but the state changes only
  // with the server's word.
  const bool isTimeUp = UI_GuildWarData::GetRemaindTime() < std::chrono::seconds(0);
  if (!isTimeUp || !IsAtWar(UI_GuildWarData::GetGuildWarState())) return;
  // Without this limit a request would go out on every frame until the new state arrives.
  // `nextQuestion` starts at 0, so the first one isn't delayed.
  if (Time().unscaledTime < nextQuestion) return;
  nextQuestion = Time().unscaledTime + secondsBetweenQuestions;
  SendRequest(Request_Guild_War_Status(CM_GUILD_WAR_STATUS));
}

// Does nothing while the player waits for a duel, because he can't go back then.
void UI_GuildWarManager::SetBackButtonToLobby() {
  if (!IsAsked(CM_GUILD_WAR_BATTLE_START)) topMenu->OnClickGotoLobby();
}

// Does nothing while the player waits for a duel, because the duel needs the selected member.
void UI_GuildWarManager::EventClickedUser(const std::string& nickname) {
  if (IsAsked(CM_GUILD_WAR_BATTLE_START)) return;
  UI_GuildWarData::SetClickedMember(nickname);
  situation->Open();
}

void UI_GuildWarManager::ChangeField() {
  showsEnemyField = !showsEnemyField;
  ShowField();
}

void UI_GuildWarManager::ShowField() {
  fields->Slide(showsEnemyField);
  head->OfferField(!showsEnemyField);
}

void UI_GuildWarManager::ShowWar() {
  if (!IsAtWar(UI_GuildWarData::GetGuildWarState())) return ShowEnd();
  // During MAINTENANCE the player may still be placing units, and a reset would throw away what he
  // hasn't saved. The reset comes before `Refresh`, so that the panels show the restored places.
  if (UI_GuildWarData::GetGuildWarState() != GuildWarState::MAINTENANCE)
    UI_GuildWarData::ResetAllocation(); // the defence can't be changed any more
  Refresh();
}

void UI_GuildWarManager::Refresh() {
  fields->Show();
  head->Show();
  // Closed panels are skipped. The situation panel fills itself when it is opened.
  if (situation->Object().Active()) situation->Show();
  if (defence->Object().Active()) defence->Refresh();
}

void UI_GuildWarManager::ShowEnd() {
  // `OnStart`, `ShowWar` and `AskForWar` can all get here, but the popup must open only once.
  if (std::exchange(isOver, true)) return;
  const auto leave = [window = Ref(*this)] {
    if (window) window->GoToLobby();
  };
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_GuildWar_EndButton"), .text = Text("IDS_GuildWar_EndDesc"), .outcome = leave});
}

// Returns to the lobby, which shows what the guild has won. So its data is requested first.
void UI_GuildWarManager::GoToLobby() {
  const auto leave = [this] { topMenu->OnClickGotoLobby(); };
  // `leave` serves as both callbacks and is also called directly if `AskOrJoin` returns false, so
  // that the player isn't held here for want of the guild's data.
  if (!AskOrJoin(Request_Guild_Info(CM_GUILD_INFO), {*this, leave, leave})) leave();
}

void UI_GuildWarManager::EventClickedMyGuildAllocatePanelOpenButton() {
  // If units can't be placed now, the panel opens at once with the data at hand. Otherwise the
  // guild's units are requested first, and the reply opens it.
  if (!UI_GuildWarPanelDefenceAllocate::MayBePlaced()) return OpenAllocation(true);
  AskOnce(Request_Guild_Tower_Info(CM_GUILD_TOWER_INFO),
          {*this, [this](const Receive_Guild_Tower_Info& towers) { MMOPacketResultGuildTowerInfo(towers); },
           Nothing});
}

void UI_GuildWarManager::MMOPacketResultGuildTowerInfo(const Receive_Guild_Tower_Info& reply) {
  if (defence->Object().Active()) return; // the player has opened the enemy's defence in the meantime
  // The units are updated before the panel opens, so that it starts with the new ones. If the
  // record is wrong, the panel stays closed and the player sees the message.
  const std::string fault = UI_GuildWarData::UpdateMercenaryInfo(RES_GuildTowerInfoDataContainer(reply));
  fault.empty() ? OpenAllocation(true) : ShowAlert(fault);
}

void UI_GuildWarManager::OpenAllocation(bool own) {
  // The flag is reversed here: the panel is told whether the defence is the enemy's.
  defence->Open(!own);
}

void UI_GuildWarManager::EventClickedInvansionButton() const {
  const auto& target = UI_GuildWarData::GetClickedMember();
  if (const std::string_view refusal = RefusalOf(target); !refusal.empty()) return ShowTooltipText(refusal);
  Request_Guild_War_Battle_Start request(CM_GUILD_WAR_BATTLE_START);
  request.m_wstrTargetNick = target.nick_name;
  AskOnce(request, NoCallbacks());
}

// Requests the whole war again after a reconnect, because messages were missed.
void UI_GuildWarManager::AskForWar() {
  AskOnce(Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO),
          {*this,
           [this](const Receive_Guild_War_Participation_Info& war) {
             const RES_GuildWarParticipationInfoDataContainer record(war);
             // Checked before `Initialize`, so that a finished war leads to the usual end popup
             // and not to an error message.
             if (!IsAtWar(record.guildWarState)) return ShowEnd();
             // Passing the field in view keeps it as the selected one. If this returns false, the
             // player has already been shown the reason, and the panels aren't redrawn.
             if (UI_GuildWarData::Initialize(record, !showsEnemyField)) ShowWar();
           },
           Nothing});
}
