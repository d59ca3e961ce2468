#pragma once
#include <array>
#include <memory>
#include <set>
#include <string>

#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "features/guild/guild_window.h"
#include "protocol/guild/guild_kinds.h"
#include "ui/hub/back_entry.h"
#include "ui/popups/ui_status.h"

class PanelSwitch;
struct Cost;
struct Receive_HeroOtherHeroInfo;
struct RES_GuildOpponentInfoDataContainer;

// Which guilds are searched for.
struct GuildSearchInfo {
  bool operator==(const GuildSearchInfo&) const = default;

  std::string str; // empty: any name
  int expRank = 0, Level = 0; // 0: any
  int MinMem = 1, MaxMem = 150;
  std::set<ApplyState> ApplyType{ApplyState::FREE, ApplyState::CHECK, ApplyState::STOP};
};

// Leads the guild window, which lives as long as the hub. Its panels say over the event bus what was touched;
// here that becomes a request, and the server's answer, which GuildData knows by then, an event for them.
// What is done with guilds (guild_search_actions.cpp), for the own one (guild_settings_actions.cpp) and with
// its members (guild_member_actions.cpp) has files of its own.
class UI_GuildManager : public Component, public EventListener {
 public:
  NAMED_MEMBER_ENUM(ClickedPanel, std::int32_t, MyGuild, GuildSearch, EnjoySearch)
  NAMED_MEMBER_ENUM(ManagementListType, std::int32_t, Member, Join)
  NAMED_MEMBER_ENUM(GuildOptionType, std::int32_t, Rank, Level, Min, Max)
  NAMED_MEMBER_ENUM(GuildMemberSortType, std::int32_t, Base, Level, Connection)
  // The panels that lie over a tab; the back key closes them first.
  enum class GuildStatus : std::int32_t {
    ManagementOpend,
    CreateGuildOpend,
    SearchOptionOpened,
    SelectGuildIconOpened,
    GuildDetailInfoOpend,
    ShowMemberInfoOpend,
    Count,
  };

  // Of ChangeSearchOption; its `param` is the option.
  struct EventParamChangeSearchOption : EventParam {
    int value = 0;
  };

  static inline Ref<UI_GuildManager> instance;

  static void Describe(Kind<UI_GuildManager>& kind);
  void OnCreate() override;

  void Close();
  void OnClickStrength(GuildStrengthType type); // the guild's forces have a window of their own
  static Cost FoundingPrice();
  ClickedPanel Clicked_Panel() const { return clicked_panel; }
  const std::shared_ptr<const RES_GuildOpponentInfoDataContainer>& SelectedGuild() const {
    return selected_guild_info;
  }

  // The answer about a player; false when he wasn't asked for here.
  bool ShowMember(const std::shared_ptr<Receive_HeroOtherHeroInfo>& hero);

  bool isOpen = false;
  GuildMemberSortType sort_type = GuildMemberSortType::Base; // of the own guild's members

 private:
  using Handler = void (UI_GuildManager::*)(EventParam&);

  void CreateStates();
  void ShowPanelsByState();
  void On(GuildEvent event, std::initializer_list<GuildGate> gates, Handler handler);
  void ListenToTabs();
  void ListenToSearch();
  void ListenToSettings();
  void ListenToMembers();

  bool Is(GuildStatus flag) const { return status.GetStatus(static_cast<int>(flag)); }
  // Shows or hides a panel.
  void Set(GuildStatus flag, bool on);
  void ClosePanels();

  // Opening, closing and tabs.
  void EventOpen(EventParam&);
  void Hide();
  void InitializeGuildScene();
  void EventClickedSelectingPanelButton(EventParam& event);
  void AskForMyGuild();
  void ShowMyGuild();

  // Finding a guild, and joining it.
  void ReqGuildSearch(bool drag);
  void EventClickedSearchButton(EventParam& event);
  void EventScrollViewReachEndPoint(EventParam&);
  void EventSearchedGuilds(EventParam& event);
  void EventOpenSearchOption(EventParam&);
  void EventChangeSearchOption(EventParam& event);
  void EventClickedApplyType(EventParam& event);
  void AskForBookmarks();
  void EventClickedBookmark(EventParam&);
  void EventGuildIsGone(EventParam&);
  void EventOpenGuildDetailInfo(EventParam& event);
  void EventGuildDetailInfo(EventParam& event);
  void EventClickedApplyJoin(EventParam&);
  void EventJoined(EventParam& event);
  void EventApplied(EventParam&);
  void EventClickedCancelApplingGuild(EventParam& event);
  void EventApplicationWithdrawn(EventParam& event);

  // Founding a guild, and the settings of the own one.
  void ShowForm();
  void EventOpenCreateGuild(EventParam&);
  void EventInputGuildName(EventParam& event);
  void EventInputNotice(EventParam& event);
  void EventClickedGuildType(EventParam& event);
  void EventClickedCreateGuildButton(EventParam&);
  void EventOpenSelectGuildIcon(EventParam&);
  void EventClickedIcon(EventParam& event);
  void EventClickedResultInSelectGuildIcon(EventParam&);
  void EventOpenManagement(EventParam&);
  void EventClickedSaveGuildInfo(EventParam&);
  void EventSavedGuildInfo(EventParam&);

  // Members and applicants.
  static void AskForApplicants();
  void EventClickedManagementListType(EventParam& event);
  void EventClickedDeportation(EventParam& event);
  void EventClickedGuildDropOut(EventParam&);
  void EventLeftGuild(EventParam&);
  void EventClickedCheckToEnterWar(EventParam&);

  ClickedPanel clicked_panel = ClickedPanel::MyGuild;
  ManagementListType mamagetment_lst_type = ManagementListType::Member;
  UI_Status status;
  std::shared_ptr<const RES_GuildOpponentInfoDataContainer> selected_guild_info; // whose details are shown
  std::int64_t selected_enjoy_guild = 0; // whose details were asked for
  int selected_guild_icon = 0; // the mark that is ticked, and not yet taken over
  // What the results were found with, what the running search is for, and what the next one will be for.
  GuildSearchInfo curr_guild_search_info, asked_guild_search_info, next_guild_search_info;
  std::size_t askedFrom = 0; // the first result that the running search brings
  bool no_more_info = false; // the last page was empty
  Ref<SceneObject> panelGuild;
  Ref<PanelSwitch> panels;
  BackEntry backEntry;
  std::array<BackEntry, static_cast<std::size_t>(GuildStatus::Count)> panelEntries;
};
