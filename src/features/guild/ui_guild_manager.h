#pragma once
#include <array>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "protocol/guild/guild_kinds.h"
#include "ui/hub/back_entry.h"

class InputField;
class PanelSwitch;
class ScrollView;
struct Cost;
struct Receive_Guild_Opponent_Info;
struct Receive_Guild_Search;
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

// A part of the guild window. The window calls it whenever GuildData or a choice has changed, unless it is
// hidden.
class GuildView : public Component {
 public:
  virtual void Show() = 0;
};

// The guild window, which lives as long as the hub. Its panels show what GuildData holds and what is chosen
// here, and call this when they are touched. What is done with guilds (guild_search_actions.cpp), for the own
// one (guild_settings_actions.cpp) and with its members (guild_member_actions.cpp) has files of its own.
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

  static inline Ref<UI_GuildManager> instance;

  static void Describe(Kind<UI_GuildManager>& kind);
  void OnCreate() override;

  void Open();
  void Close() { backEntry.Close(); }
  void Refresh();
  void ClosePanel(GuildStatus panel) { Set(panel, false); }
  void SelectTab(ClickedPanel panel);
  void OnClickStrength(GuildStrengthType type); // the guild's forces have a window of their own

  // What is chosen.
  ClickedPanel Clicked_Panel() const { return clicked_panel; }
  ManagementListType ManagementList() const { return management_lst_type; }
  const std::shared_ptr<const RES_GuildOpponentInfoDataContainer>& SelectedGuild() const {
    return selected_guild_info;
  }
  const std::shared_ptr<Receive_HeroOtherHeroInfo>& SelectedMember() const { return selected_member; }
  const GuildSearchInfo& NextSearch() const { return next_guild_search_info; }
  int SelectedIcon() const { return selected_guild_icon; }

  // Finding a guild, and joining it.
  void EventClickedSearchButton();
  void EventScrollViewReachEndPoint();
  void EventOpenSearchOption() { Set(GuildStatus::SearchOptionOpened, true); }
  void EventChangeSearchOption(GuildOptionType option, int value);
  void EventClickedApplyType(ApplyState type);
  void EventClickedBookmark();
  void EventOpenGuildDetailInfo(std::int64_t guild);
  void EventClickedApplyJoin();
  void EventClickedCancelApplingGuild(std::int64_t guild);

  // Founding a guild, and the settings of the own one.
  static std::optional<Cost> FoundingPrice(); // none where the table has none
  void EventOpenCreateGuild() { Set(GuildStatus::CreateGuildOpend, true); }
  static void EventInputNotice(InputField& field);
  void EventClickedGuildType(ApplyState type);
  void EventClickedCreateGuildButton();
  void EventOpenSelectGuildIcon();
  void EventClickedIcon(int icon);
  void EventClickedResultInSelectGuildIcon();
  void EventOpenManagement();
  void EventClickedSaveGuildInfo();

  // Members and applicants.
  void EventClickedManagementListType(ManagementListType type);
  void HandleApplicants(); // others have come, or have been taken in
  void EventClickedShowDetail(const std::string& nickname);
  // The answer about a player; false when he wasn't asked for here.
  bool ShowMember(const std::shared_ptr<Receive_HeroOtherHeroInfo>& hero);
  static void EventClickedDeportation(std::int64_t user);
  static void EventClickedDemotion(std::int64_t user);
  static void EventClickedPromotion(std::int64_t user);
  static void EventClickedMandate(std::int64_t user);
  static void EventClickedApproveJoin(std::int64_t user);
  static void EventClickedRejectJoin(std::int64_t user);
  static void EventClickedGuildDropOut();
  static void EventClickedCheckToEnterWar();

  bool isOpen = false;
  GuildMemberSortType sort_type = GuildMemberSortType::Base; // of the own guild's members

 private:
  void ShowPanelsByState();
  bool Is(GuildStatus panel) const { return isPanelOpen[static_cast<std::size_t>(panel)]; }
  // Shows or hides a panel.
  void Set(GuildStatus panel, bool on);
  void ClosePanels();
  void Hide();
  void AskForMyGuild();
  void ReqGuildSearch(bool drag);
  void TakeFound(const GuildSearchInfo& asked, std::size_t from, const Receive_Guild_Search& answer);
  void ShowGuild(const Receive_Guild_Opponent_Info& guild);
  static void AskForBookmarks();

  ClickedPanel clicked_panel = ClickedPanel::MyGuild;
  ManagementListType management_lst_type = ManagementListType::Member;
  std::shared_ptr<const RES_GuildOpponentInfoDataContainer> selected_guild_info; // whose details are shown
  std::shared_ptr<Receive_HeroOtherHeroInfo> selected_member; // likewise
  int selected_guild_icon = 0; // the mark that is ticked, and not yet taken over
  // What the results were found with, and what the next search will be for.
  GuildSearchInfo curr_guild_search_info, next_guild_search_info;
  bool no_more_info = false; // the last page was empty
  Ref<SceneObject> panelGuild;
  Ref<PanelSwitch> panels;
  Ref<InputField> searchInput;
  Ref<ScrollView> searchView;
  BackEntry backEntry;
  std::array<bool, static_cast<std::size_t>(GuildStatus::Count)> isPanelOpen{};
  std::array<BackEntry, static_cast<std::size_t>(GuildStatus::Count)> panelEntries;
};
