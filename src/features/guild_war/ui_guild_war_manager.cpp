/*
 * Steers the guild war window by events. Panels post what was clicked, and this class answers by
 * changing bits in `status` or by asking the server, then posts an event so that the panels
 * follow. The states that hearers depend on are worked out from those bits, the war's phase and
 * the player's authority. News of duels is gathered and passed on once a frame, and a war that has
 * run out of time is asked about until the server names a new state. When the war is over,
 * TellOfEnd leads back to the lobby.
 */
#include "features/guild_war/ui_guild_war_manager.h"

#include "core/common_method.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "engine/scene/kind.h"
#include "features/guild/guild_data.h"
#include "features/guild_war/guild_war_messages.h"
#include "hud/top_menu/ui_top_menu.h"
#include "net/ask_once.h"
#include "net/packet_process_result.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/records/guild_war_records.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/tell_player.h"

COMPONENT(UI_GuildWarManager);

using enum GuildSettingEvent;
using enum GuildSettingState;
using enum WorldMap_CM_Protocol;

namespace {

constexpr std::chrono::minutes lastAttack{3}; // so long before the end
// Keeps OnFrame from sending a request in every frame once the time is up.
constexpr double secondsBetweenQuestions = 1;

// MAINTENANCE counts as well: it is the phase in which the defence is placed. For any other state
// the window has nothing to show and ends through TellOfEnd.
bool IsAtWar(GuildWarState state) {
  return state == GuildWarState::MAINTENANCE || state == GuildWarState::BATTLE_START ||
         state == GuildWarState::BATTLE;
}

// Gives the text key of the first reason that applies, or an empty view if the attack may be asked
// for.
std::string_view RefusalOf(const UI_GuildWarData::GuildMember& target) {
  if (!GuildWarStateHolds(battle)) return "IDS_GuildWar_Msg_AttackFail";
  if (target.IsDuringBattle()) return "IDS_GuildWar_Msg_Underattack";
  // A defender who has lost 2 of the 3 stars can still be attacked, one who has lost 3 can't.
  if (UI_GuildWarData::GetLoseScore(target.nick_name) >= UI_GuildWarData::MAX_SCORE)
    return "IDS_GuildWar_Retry";
  // Exactly three minutes left is already too late; three minutes and one second is not.
  if (UI_GuildWarData::GetRemaindTime() <= lastAttack) return "SysMsg_three_minutes_youcannot_continue_fight";
  return {};
}

} // namespace

void UI_GuildWarManager::Describe(Kind<UI_GuildWarManager>& kind) {
  kind.Widget("Panel_TopMenu", &UI_GuildWarManager::topMenu);
}

void UI_GuildWarManager::OnCreate() {
  // Set before the states are created, since two of them read this bit.
  status.SetStatus(GSS_FRIENDLY_FIELD, UI_GuildWarData::selected_friendly_field);
  CreateStates();
  RegisterEvents();
  // The callback may run after the window has gone, so it holds a Ref and tests it.
  HearServerInGuildWar([window = Ref(*this)] {
    if (window) window->AskForWar();
  });
}

// Registers conditions, not values: each state is a function that reads `status`, UI_GuildWarData
// or GuildData when it is called. Changing a bit is therefore enough, and no state has to be set
// by hand.
void UI_GuildWarManager::CreateStates() {
  const auto add = [this](GuildSettingState state, GuildSettingState parent, EventManager::SetState holds) {
    EventManager::instance().CreateEventState(EventOwner<UI_GuildWarManager>(), static_cast<int>(state),
                                              static_cast<int>(parent), Object(), std::move(holds));
  };
  const auto flag = [this](GuildSettingStatus bit, bool on = true) {
    return [this, bit, on] { return status.GetStatus(bit) == on; };
  };
  const auto phase = [](GuildWarState state) {
    return [state] { return UI_GuildWarData::GetGuildWarState() == state; };
  };
  add(Default, Default, [] { return true; });
  add(FriendlyWarField, Default, flag(GSS_FRIENDLY_FIELD));
  // The same bit read the other way round, so exactly one of the two field conditions is true.
  add(EnemyWarField, Default, flag(GSS_FRIENDLY_FIELD, false));
  add(Allocate, Default, flag(GSS_OPEND_ALLOCATE_PANEL));
  // This bit keeps its last value after the panel has closed. That is why these two have Allocate
  // as their parent and not Default.
  add(FriendlyAllocate, Allocate, flag(GSS_CLICKED_FRIENDLY_ALLOCATE));
  add(EnemyAllocate, Allocate, flag(GSS_CLICKED_FRIENDLY_ALLOCATE, false));
  add(Maintenance, Default, phase(GuildWarState::MAINTENANCE));
  add(battle, Default, phase(GuildWarState::BATTLE));
  add(CombatSituation, Default, flag(GSS_OPEND_COMBAT_SITUATION));
  add(HasAuthority, Default, GuildData::HasAuthority);
}

void UI_GuildWarManager::RegisterEvents() {
  // The condition of Default is always true, so the window hears these events whichever panel is
  // open.
  const auto on = [this](GuildSettingEvent event, auto handle) {
    HearGuildWar(Object(), {event}, {Default}, [handle](EventParam& param) { handle(param); });
  };
  on(GES_BUTTON_CLICKEDK_USER, [this](const EventParam& event) { EventClickedUser(event); });
  on(GES_BUTTON_CLICKED_CHANGE_FIELD, [this](const EventParam&) {
    status.SetStatus(GSS_FRIENDLY_FIELD, !status.GetStatus(GSS_FRIENDLY_FIELD));
    PostGuildWar(GSE_CHANGE_FIELD);
  });
  on(GES_SET_GUILD_WAR_STATE, [this](const EventParam&) { EventSetGuildWarState(); });
  on(GES_CLICKED_MYGUILD_ALLOCATE_PANEL_OPEN_BUTTON,
     [this](const EventParam&) { EventClickedMyGuildAllocatePanelOpenButton(); });
  on(GES_CLICKED_ENEMY_ALLOCATE_PANEL_OPEN_BUTTON, [this](const EventParam&) { OpenAllocation(false); });
  // Closing goes through the entry, so this button and the back button both end in
  // CloseAllocation.
  on(GES_CLICKED_ALLOCATE_PANEL_CLOSE_BUTTON, [this](const EventParam&) { allocationEntry.Close(); });
  on(GES_CLICKED_COMBATSITUATION_PANEL_CLOSE, [this](const EventParam&) { situationEntry.Close(); });
  on(GES_BUTTON_CLICKED_INVANSION_BUTTON, [this](const EventParam&) { EventClickedInvansionButton(); });
  // Only takes a note. OnFrame posts the events, so several duels in one frame cause one redraw.
  on(GES_USER_COMBAT_START_END, [this](const EventParam&) { duelsChanged = true; });
}

void UI_GuildWarManager::OnStart() {
  topMenu->SetPageName("IDS_GuildWar_MenuTitle_GuildWar");
  topMenu->backMenu = [window = Ref(*this)] {
    if (window) window->SetBackButtonToLobby();
  };
  // These three give the panels their first contents, as nothing has changed yet that would make
  // them draw.
  PostGuildWar(GSE_CHANGE_FIELD);
  PostGuildWar(GES_REGISTER_USER);
  PostGuildWar(GES_STATUS_CHANGED);
  if (!IsAtWar(UI_GuildWarData::GetGuildWarState())) TellOfEnd(); // it has ended on the way here
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOBBY_BGM, true, false);
}

void UI_GuildWarManager::OnFrame() {
  if (std::exchange(duelsChanged, false)) { // however many have begun or ended since the last frame
    PostGuildWar(GES_REGISTER_USER);
    PostGuildWar(GES_STATUS_CHANGED);
  }
  const bool isTimeUp = UI_GuildWarData::GetRemaindTime() < std::chrono::seconds(0);
  // Once the time has run out the state here is still the old one until the server tells the next.
  // The question is repeated until the remaining time is no longer negative or the war is over.
  if (!isTimeUp || !IsAtWar(UI_GuildWarData::GetGuildWarState())) return;
  if (Time().unscaledTime < nextQuestion) return;
  // Unscaled time goes on even if the game's time is slowed or stopped. After a question at 100.0
  // the next is sent at 101.0 at the earliest.
  nextQuestion = Time().unscaledTime + secondsBetweenQuestions;
  SendRequest(Request_Guild_War_Status(CM_GUILD_WAR_STATUS));
}

// The handlers and conditions capture `this`, so they must go with the window. The first call
// names only the key, not this window as the owner.
void UI_GuildWarManager::OnDestroy() {
  EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_GUILDWAR);
  EventManager::instance().ReleaseEventState(EventOwner<UI_GuildWarManager>());
}

// For a change that panels should hear of at once. Where two bits change together, the first is
// set directly on `status` and the last through here.
void UI_GuildWarManager::Set(GuildSettingStatus flag, bool on) {
  status.SetStatus(flag, on);
  PostGuildWar(GES_STATUS_CHANGED);
}

// On the way into a duel there is no way back.
void UI_GuildWarManager::SetBackButtonToLobby() {
  if (!IsAsked(CM_GUILD_WAR_BATTLE_START)) topMenu->OnClickGotoLobby();
}

// The duel goes by whom he has chosen: while he waits for it, it stays so.
void UI_GuildWarManager::EventClickedUser(const EventParam& event) {
  if (IsAsked(CM_GUILD_WAR_BATTLE_START)) return;
  // The event carries the nickname. The member is chosen before the panel opens, because the panel
  // shows whoever is chosen.
  UI_GuildWarData::SetClickedMember(event.param.As<std::string>());
  Set(GSS_OPEND_COMBAT_SITUATION, true);
  situationEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_GuildWarManager::CloseSituation});
}

// Also serves AskForWar after a lost connection, so it has the panels draw everything again
// instead of only what differs.
void UI_GuildWarManager::EventSetGuildWarState() {
  if (IsAtWar(UI_GuildWarData::GetGuildWarState())) {
    // During MAINTENANCE a placing that isn't saved yet survives the news.
    if (UI_GuildWarData::GetGuildWarState() != GuildWarState::MAINTENANCE)
      UI_GuildWarData::ResetAllocation(); // nobody places any more
    PostGuildWar(GES_SET_PANEL_DEF_ALLOCATE);
    PostGuildWar(GES_STATUS_CHANGED);
    return PostGuildWar(GES_REGISTER_USER);
  }
  TellOfEnd();
}

void UI_GuildWarManager::TellOfEnd() {
  // The end can be noticed at the start, by a state event or after a reconnect. Only the first of
  // them opens the popup.
  if (std::exchange(isOver, true)) return;
  const auto leave = [window = Ref(*this)] {
    if (window) window->GoToLobby();
  };
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(Text("IDS_GuildWar_EndDesc"), Text("IDS_GuildWar_EndButton"),
                                                 leave, leave);
}

// The lobby opens on what the guild has won.
void UI_GuildWarManager::GoToLobby() {
  // Used for the answer and for a refusal alike, so the player gets to the lobby even if the
  // guild's data can't be had.
  const auto leave = [this] { topMenu->OnClickGotoLobby(); };
  SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  PacketProcessResult::RegisterCallBack(
      "SM_GUILD_INFO", *this, [leave](const auto&) { leave(); }, [leave](Ref_CmdResult) { leave(); });
}

void UI_GuildWarManager::EventClickedMyGuildAllocatePanelOpenButton() {
  // Only someone who may place units now needs the guild's latest ones. Everybody else sees the
  // defence at once, without a request.
  if (!GuildWarStateHolds(Maintenance) || !GuildWarStateHolds(HasAuthority)) return OpenAllocation(true);
  SendRequest(Request_Guild_Tower_Info(CM_GUILD_TOWER_INFO));
  PacketProcessResult::RegisterCallBack<Receive_Guild_Tower_Info>(
      "SM_GUILD_TOWER_INFO", *this,
      std::bind_front(&UI_GuildWarManager::MMOPacketResultGuildTowerInfo, this));
}

void UI_GuildWarManager::MMOPacketResultGuildTowerInfo(const Receive_Guild_Tower_Info& reply) {
  if (status.GetStatus(GSS_OPEND_ALLOCATE_PANEL)) return; // meanwhile he has opened the enemy's
  const std::string fault = UI_GuildWarData::UpdateMercenaryInfo(RES_GuildTowerInfoDataContainer(reply));
  // Units that can't be used leave the panel closed, and the player is told what is wrong.
  fault.empty() ? OpenAllocation(true) : NotifyPlayer(fault);
}

void UI_GuildWarManager::OpenAllocation(bool own) {
  // Set first and without an event, so that the event from Set finds both bits right.
  status.SetStatus(GSS_CLICKED_FRIENDLY_ALLOCATE, own);
  Set(GSS_OPEND_ALLOCATE_PANEL, true);
  PostGuildWar(GES_SET_PANEL_DEF_ALLOCATE);
  allocationEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_GuildWarManager::CloseAllocation});
}

// What wasn't saved is not the guild's defence.
void UI_GuildWarManager::CloseAllocation() {
  Set(GSS_OPEND_ALLOCATE_PANEL, false);
  UI_GuildWarData::ResetAllocation();
}

// Checks here what is already known, to spare a request that would be refused. While the request
// is under way, IsAsked blocks the way back and the choice of another member.
void UI_GuildWarManager::EventClickedInvansionButton() const {
  const auto& target = UI_GuildWarData::GetClickedMember();
  if (const std::string_view refusal = RefusalOf(target); !refusal.empty()) return TellPlayer(refusal);
  Request_Guild_War_Battle_Start request(CM_GUILD_WAR_BATTLE_START);
  request.m_wstrTargetNick = target.nick_name;
  AskOnce(request);
}

// What was said while the connection was lost is lost too.
void UI_GuildWarManager::AskForWar() {
  SendRequest(Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO));
  PacketProcessResult::RegisterCallBack<Receive_Guild_War_Participation_Info>(
      "SM_GUILD_WAR_PARTICIPATION_INFO", *this, [this](const auto& war) {
        const RES_GuildWarParticipationInfoDataContainer record(war);
        const bool isOn = IsAtWar(record.guildWarState);
        // The field on show is passed along, so the view doesn't jump to the other guild. If the
        // record can't be used, Initialize has told the player why, and the window stays as it is.
        if (isOn && !UI_GuildWarData::Initialize(record, status.GetStatus(GSS_FRIENDLY_FIELD))) return;
        if (isOn) return EventSetGuildWarState();
        // A war that is over skips Initialize, so the data on show stays behind the popup.
        TellOfEnd();
      });
}
