#include "features/guild/ui_guild_manager.h"

#include "features/chat/chat_display.h"
#include "features/guild/guild_data.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "net/packet_process_result.h"
#include "net/send_request.h"
#include "player/records/guild_records.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/opening.h"
#include "ui/widgets/panel_switch.h"

COMPONENT(UI_GuildManager);

using enum WorldMap_CM_Protocol;

void UI_GuildManager::Describe(Kind<UI_GuildManager>& kind) {
  kind.Widget("PanelGuild", &UI_GuildManager::panelGuild);
  kind.Widget("PanelGuild", &UI_GuildManager::panels);
  kind.Operation("Close", &UI_GuildManager::Close);
  kind.Operation("OnClickStrength", &UI_GuildManager::OnClickStrength);
}

void UI_GuildManager::OnCreate() {
  instance = *this;
  CreateStates();
  ShowPanelsByState();
  ListenToTabs();
  ListenToSearch();
  ListenToSettings();
  ListenToMembers();
}

void UI_GuildManager::CreateStates() {
  using enum GuildStatus;
  const auto add = [this](GuildState state, GuildState parent, EventManager::SetState holds) {
    EventManager::instance().CreateEventState(EventOwner<UI_GuildManager>(), static_cast<int>(state),
                                              static_cast<int>(parent), Object(), std::move(holds));
  };
  const auto tab = [this](ClickedPanel panel) { return [this, panel] { return clicked_panel == panel; }; };
  const auto panel = [this](GuildStatus flag) { return [this, flag] { return Is(flag); }; };
  const auto list = [this](ManagementListType type) {
    return [this, type] { return mamagetment_lst_type == type; };
  };

  add(GuildState::Guild, GuildState::Guild, [] { return true; });
  add(GuildState::MyGuild, GuildState::Guild, tab(ClickedPanel::MyGuild));
  add(GuildState::Joined, GuildState::MyGuild, GuildData::IsGuild);
  add(GuildState::ManageMent, GuildState::Joined, panel(ManagementOpend));
  add(GuildState::ShowGuildMemberList, GuildState::ManageMent, list(ManagementListType::Member));
  add(GuildState::ShowAppliedJoinList, GuildState::ManageMent, list(ManagementListType::Join));
  add(GuildState::NoJoined, GuildState::MyGuild, [] { return !GuildData::IsGuild(); });
  add(GuildState::CreateGuild, GuildState::NoJoined, panel(CreateGuildOpend));
  add(GuildState::SelectGuildIcon, GuildState::MyGuild, panel(SelectGuildIconOpened));
  add(GuildState::GuildSearch, GuildState::Guild, tab(ClickedPanel::GuildSearch));
  add(GuildState::SearchOption, GuildState::GuildSearch, panel(SearchOptionOpened));
  add(GuildState::EnjoySearch, GuildState::Guild, tab(ClickedPanel::EnjoySearch));
  add(GuildState::GuildDetailInfo, GuildState::Guild, panel(GuildDetailInfoOpend));
  add(GuildState::ShowMemberInfo, GuildState::Guild, panel(ShowMemberInfoOpend));
  add(GuildState::GuildJoined, GuildState::Guild, GuildData::IsGuild);
}

void UI_GuildManager::ShowPanelsByState() {
  constexpr std::pair<std::string_view, GuildState> states[] = {
      {"Strength", GuildState::GuildJoined},
      {"MyGuildJoined", GuildState::Joined},
      {"MyGuildNoJoined", GuildState::NoJoined},
      {"GuildSearch", GuildState::GuildSearch},
      {"EnjoySearch", GuildState::EnjoySearch},
      {"CreateGuild", GuildState::CreateGuild},
      {"GuildManagement", GuildState::ManageMent},
      {"GuildDetailInfo", GuildState::GuildDetailInfo},
      {"SearchOption", GuildState::SearchOption},
      {"SelectGuildIcon", GuildState::SelectGuildIcon},
      {"MemberDetailInfo", GuildState::ShowMemberInfo},
  };
  for (const auto& [name, state] : states)
    panels->ShowWhile(*panelGuild->Find(name), EventOwner<UI_GuildManager>(), static_cast<int>(state));
}

void UI_GuildManager::On(GuildEvent event, std::initializer_list<GuildGate> gates, Handler handler) {
  HearGuild(Object(), {event}, gates, [this, handler](EventParam& param) { (this->*handler)(param); });
}

void UI_GuildManager::Set(GuildStatus flag, bool on) {
  status.SetStatus(static_cast<int>(flag), on);
  BackEntry& entry = panelEntries[static_cast<std::size_t>(flag)];
  if (on)
    entry.Open(UI_POPUP_STATE::GUILD_INFO, {*this, [this, flag] { Set(flag, false); }});
  else
    entry.Remove();
  RaiseGuild(GuildEvent::Refresh);
}

void UI_GuildManager::ClosePanels() {
  for (BackEntry& entry : panelEntries) entry.Close();
}

void UI_GuildManager::ListenToTabs() {
  HearGuild(Object(), {GuildEvent::Close}, {GuildState::Guild}, [this](EventParam&) { backEntry.Close(); });
  HearGuild(Object(), {GuildEvent::ResultGuildInfo}, {GuildState::Guild},
            [this](EventParam&) { ShowMyGuild(); });
  On(GuildEvent::Open, {GuildState::Guild}, &UI_GuildManager::EventOpen);
  On(GuildEvent::ClickedSelectingPanelButton, {GuildState::Guild},
     &UI_GuildManager::EventClickedSelectingPanelButton);
}

void UI_GuildManager::EventOpen(EventParam&) {
  InitializeGuildScene();
  StopChat();
  isOpen = true;
  panelGuild->SetActive(true);
  backEntry.Open(UI_POPUP_STATE::GUILD_ATTENDANCE, {this, &UI_GuildManager::Hide});
}

void UI_GuildManager::Hide() {
  backEntry.Remove(); // or a late answer would close it once more
  ClosePanels();
  isOpen = false;
  panelGuild->SetActive(false);
  RestartChat();
  AdvanceTutorial();
}

void UI_GuildManager::Close() {
  backEntry.Close();
}

void UI_GuildManager::OnClickStrength(GuildStrengthType type) {
  OpenGuildStrength(type);
}

void UI_GuildManager::InitializeGuildScene() {
  GuildData::OnOpen();
  GuildData::GetGuildSearchList().clear();
  curr_guild_search_info = next_guild_search_info = {};
  clicked_panel = ClickedPanel::MyGuild;
  mamagetment_lst_type = ManagementListType::Member;
  ClosePanels();
  ShowMyGuild();
}

void UI_GuildManager::EventClickedSelectingPanelButton(EventParam& event) {
  clicked_panel = event.param.As<ClickedPanel>();
  ClosePanels();
  RaiseGuild(GuildEvent::Refresh);
  if (clicked_panel == ClickedPanel::MyGuild) AskForMyGuild();
  if (clicked_panel == ClickedPanel::GuildSearch) ReqGuildSearch(false);
  if (clicked_panel != ClickedPanel::MyGuild) AskForBookmarks(); // a found guild says whether it is one
}

// Without a guild the player sees where he has applied, and learns whether one has taken him in meanwhile.
void UI_GuildManager::AskForMyGuild() {
  if (GuildData::IsGuild()) return SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  SendRequest(Request_Guild_Member_Approval_Myinfo(CM_GUILD_MEMBER_APPROVAL_MYINFO));
  PacketProcessResult::RegisterCallBack("SM_GUILD_MEMBER_APPROVAL_MYINFO", *this, [this](const auto&) {
    GuildData::IsGuild() ? AskForMyGuild() : ShowMyGuild();
  });
}

void UI_GuildManager::ShowMyGuild() {
  RaiseGuild(GuildEvent::Refresh); // what the player may do goes with his rank
  RaiseGuild(GuildEvent::SetGuildInfo);
  RaiseGuild(GuildEvent::SetGuildManagementPanel);
  RaiseGuild(GuildEvent::SetNoGuildInfo);
}
