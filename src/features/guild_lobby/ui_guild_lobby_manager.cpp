/*
 * Runs the war windows of the guild's lobby: the war button leads to the battlefield, an
 * explanation or a result, and the leader can pick fighters and sign the guild up. For the war
 * button a server request comes first, and its callback reads GuildData and decides. Open and
 * Close set the status, and the conditions given to the panel switch in OnStart turn it into
 * visible panels. The selection itself lives in GuildData, so the buttons change it there and then
 * have the participation panel redraw.
 */
#include "features/guild_lobby/ui_guild_lobby_manager.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/scene_name.h"
#include "engine/drawing/text_layout.h"
#include "features/guild_lobby/ui_guild_lobby_panel_guild_reward.h"
#include "features/guild_lobby/ui_guild_lobby_panel_participation.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/changes.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/panel_switch.h"
#include "world/private_lobby/lobby.h"
#include "world/world_hooks.h"

COMPONENT(UI_GuildLobbyManager);

using enum WorldMap_CM_Protocol;

namespace {

// Maintenance counts as battle, and without a guild the answer is false whatever the war state is.
bool IsInBattle() {
  const GuildWarState state = GuildData::GetGuildWarState();
  return GuildData::IsGuild() && (state == GuildWarState::BATTLE || state == GuildWarState::MAINTENANCE);
}

void EnterWar(const Receive_Guild_War_Participation_Info& war) {
  if (UI_GuildWarData::Initialize(RES_GuildWarParticipationInfoDataContainer(war), true))
    CommonMethod::LoadLevel(SceneName::GUILD_WAR, false);
}

void ExplainWar() {
  constexpr std::int32_t showHelp = 36;
  ShowTooltipText("IDS_GuildWar_Msg_NoAuthNoRecord");
  // The tooltip appears in either case. The help window needs both the command's row and a first
  // parameter other than 0, so the table can switch it off.
  const auto* command = ClientCommand(showHelp);
  if (command && command->listParams[0] != 0) CommonMethod::CallHelper(HelperType::GUILDWAR);
}

// Lets code elsewhere open the war through OpenGuildWar without knowing this class. It does
// nothing while no manager exists.
const DefineHook war(OpenGuildWar, [] {
  if (UI_GuildLobbyManager::instance) UI_GuildLobbyManager::instance->EventClickedGuildWarButton();
});

} // namespace

void UI_GuildLobbyManager::Describe(Kind<UI_GuildLobbyManager>& kind) {
  using Self = UI_GuildLobbyManager;
  kind.Widget("Panels", &Self::panels);
  kind.Widget("View/WarNotice", &Self::warNotice);
  kind.Widget("Panels/Participation", &Self::participation);
  kind.Widget("Panels/GuildReward", &Self::reward);
  kind.Operation("EventClickedGuildWarButton", &Self::EventClickedGuildWarButton);
  kind.Operation("EventClickedGuildWarCancelButton", &Self::EventClickedGuildWarCancelButton);
  kind.Operation("EventClickedParticipationPanelAllSelectButton",
                 &Self::EventClickedParticipationPanelAllSelectButton);
  kind.Operation("EventClickedParticipationAllLiftButton", &Self::EventClickedParticipationAllLiftButton);
  kind.Operation("EventClickedParticipationButton", &Self::EventClickedParticipationButton);
  kind.Operation("EventClickedPanelCloseButton", &Self::EventClickedPanelCloseButton);
}

void UI_GuildLobbyManager::OnCreate() {
  instance = *this;
  OnChange(*this, Change::Guild, [this] {
    if (IsChoosingFighters()) participation->UpdateParticipationPanel(); // members may have joined or left
  });
}

void UI_GuildLobbyManager::OnStart() {
  using enum GuildWarState;
  panels->ShowWhile(*warNotice, [] { return IsInBattle() || GuildData::GetGuildWarState() == WAITING; });
  panels->ShowWhile(participation->Object(), [this] { return IsChoosingFighters(); });
  panels->ShowWhile(reward->Object(), [this] { return status == GuildLobbyStatus::RewardPanelOpend; });
  // The callback holds a Ref and not a bare this, because it may run when the manager is already
  // gone; the test then fails.
  WhenReconnected([lobby = Ref(*this)] {
    if (lobby) lobby->InitGuildData();
  });
}

// Requests the guild's data. If a guild has just admitted the player, the server only says so when he
// requests his applications.
void UI_GuildLobbyManager::InitGuildData() {
  // Runs after the applications have been requested. If the player is in a guild by then, the
  // guild's data is requested once more, and the callback below ends the chain because IsGuild is
  // now true. If he still has no guild, nothing more is sent.
  const auto askAgain = [this] {
    if (GuildData::IsGuild()) InitGuildData();
  };
  AskOrJoin(Request_Guild_Info(CM_GUILD_INFO),
            {*this,
             [this, askAgain] {
               if (GuildData::IsGuild()) return;
               AskOrJoin(Request_Guild_Member_Approval_Myinfo(CM_GUILD_MEMBER_APPROVAL_MYINFO),
                         {*this, askAgain, Nothing});
             },
             Nothing});
}

void UI_GuildLobbyManager::EventClickedGuildWarButton() {
  // Waits for the reply so that the choice rests on current data: battle comes first, then a war
  // count of 0, and otherwise the result is shown.
  const auto go = [this] {
    if (IsInBattle()) {
      AskOnce(Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO),
              {*this, EnterWar, Nothing});
    } else if (GuildData::GetWarCount() == 0) {
      ExplainWar();
    } else {
      ShowResult();
    }
  };
  AskOrJoin(Request_Guild_Info(CM_GUILD_INFO), {*this, go, Nothing});
}

void UI_GuildLobbyManager::ShowResult() {
  AskOnce(Request_Guild_War_Result(CM_GUILD_WAR_RESULT),
          {*this,
           [this](const Receive_Guild_War_Result& result) {
             // The ranking also counts wars of a season that the guild has never fought.
             if (result.m_GuildWarResult.opponentName.empty()) return ExplainWar();
             reward->Show(RES_GuildWarHistoryEntity(result.m_GuildWarResult));
             Open(GuildLobbyStatus::RewardPanelOpend);
           },
           Nothing});
}

void UI_GuildLobbyManager::EventClickedGuildWarCancelButton() {
  AskOnce(Request_Guild_War_Cancel(CM_GUILD_WAR_CANCEL), NoCallbacks());
}

// Battle is checked before leadership, so during a battle the leader is refused too. The panel is
// filled before Open makes it visible.
void UI_GuildLobbyManager::PacketResultClickedGuildWarParicipationButton() {
  if (IsInBattle()) return ShowTooltipText("IDS_GuildWar_Msg_AccessDenied");
  if (!GuildData::IsGuildLeader()) return ShowTooltipText("IDS_Guild_Raid_Notic_04");
  participation->SetParticipationPanel();
  Open(GuildLobbyStatus::ParticipationPanelOpened);
}

void UI_GuildLobbyManager::EventClickedParticipationPanelAllSelectButton() {
  GuildData::AutoSelectEnterWarMembers();
  participation->UpdateParticipationPanel();
}

void UI_GuildLobbyManager::EventClickedParticipationAllLiftButton() {
  GuildData::SetClearEnterWarMembers();
  participation->UpdateParticipationPanel();
}

void UI_GuildLobbyManager::EventClickedScrollItemCheckBox(const std::string& nickname) {
  // This must be a copy, because the comparison below needs the list from before the change. If
  // SetEnterWar leaves the list as it was, the click had no effect, and the tooltip names the
  // member concerned.
  const auto chosen = GuildData::GetEnterWarMembers();
  GuildData::SetEnterWar(nickname);
  participation->UpdateParticipationPanel();
  if (chosen == GuildData::GetEnterWarMembers())
    CommonMethod::CreateEventOpenTooltip(Text("IDS_GuildWar_Msg_NotSignedUp", EscapeMarkup(nickname)));
}

void UI_GuildLobbyManager::EventClickedParticipationButton() {
  Request_Guild_War_Participation request(CM_GUILD_WAR_PARTICIPATION);
  request.m_listUserIdx = GuildData::GetEnterWarMembers();
  // The window closes only if AskOnce returns true; otherwise it stays open and the leader can
  // confirm again.
  if (AskOnce(request, NoCallbacks())) backEntry.Close();
}

void UI_GuildLobbyManager::Open(GuildLobbyStatus panel) {
  // The status has to change first: KeepChosen gets it through IsChoosingFighters, which gives
  // true for the participation panel and false for the reward panel.
  status = panel;
  GuildData::KeepChosen(IsChoosingFighters());
  backEntry.Open(UI_POPUP_STATE::GUILD_WAR_SETTING, {this, &UI_GuildLobbyManager::Close});
  HideChat(true);
}

// Undoes what Open set. It is handed to backEntry, and the close button goes through backEntry
// too; a direct call would reset the status but leave the entry open.
void UI_GuildLobbyManager::Close() {
  status = GuildLobbyStatus::Default;
  GuildData::KeepChosen(false);
  HideChat(false);
}

void LoadGuildWealth() {
  if (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY)
    SendRequest(Request_Guild_Info(WorldMap_CM_Protocol::CM_GUILD_INFO));
}
