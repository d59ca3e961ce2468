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

// Options of a search for guilds.
struct GuildSearchInfo {
  bool operator==(const GuildSearchInfo&) const = default;

  std::string str; // empty: any name
  int expRank = 0, Level = 0; // 0: any
  int MinMem = 1, MaxMem = 150;
  std::set<ApplyState> ApplyType{ApplyState::FREE, ApplyState::CHECK, ApplyState::STOP};
};

// A part of the guild window. The window calls `Show` whenever GuildData or one of the player's choices has
// changed, unless the part is hidden.
class GuildView : public Component {
 public:
  virtual void Show() = 0;
};

// The guild window, which exists as long as the hub. Its panels show GuildData and the choices that are
// stored here. When they are touched, they call this class. Its functions are in several files:
// guild_search_actions.cpp, guild_settings_actions.cpp for the player's own guild, and
// guild_member_actions.cpp.
class UI_GuildManager : public Component, public EventListener {
 public:
  NAMED_MEMBER_ENUM(ClickedPanel, std::int32_t, MyGuild, GuildSearch, EnjoySearch)
  NAMED_MEMBER_ENUM(ManagementListType, std::int32_t, Member, Join)
  NAMED_MEMBER_ENUM(GuildOptionType, std::int32_t, Rank, Level, Min, Max)
  NAMED_MEMBER_ENUM(GuildMemberSortType, std::int32_t, Base, Level, Connection)
  // Panels that lie over a tab. The back key closes them first.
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
  bool IsShown() const { return isOpen; }
  void ClosePanel(GuildStatus panel) { Set(panel, false); }
  void SelectTab(ClickedPanel panel);
  void OnClickStrength(GuildStrengthType type); // opens the window for the guild's forces

  // The player's choices.
  ClickedPanel Clicked_Panel() const { return clickedPanel; }
  ManagementListType ManagementList() const { return managementType; }
  const std::shared_ptr<const RES_GuildOpponentInfoDataContainer>& SelectedGuild() const {
    return selectedGuildInfo;
  }
  const std::shared_ptr<Receive_HeroOtherHeroInfo>& SelectedMember() const { return selectedMember; }
  const GuildSearchInfo& NextSearch() const { return nextGuildSearchInfo; }
  int SelectedIcon() const { return selectedGuildIcon; }

  // Finding a guild, and joining it.
  void EventClickedSearchButton() { ReqGuildSearch(false); }
  void EventScrollViewReachEndPoint();
  void EventOpenSearchOption() { Set(GuildStatus::SearchOptionOpened, true); }
  void EventChangeSearchOption(GuildOptionType option, int value);
  void EventClickedApplyType(ApplyState type);
  void EventClickedBookmark();
  void EventOpenGuildDetailInfo(std::int64_t guild);
  void EventClickedApplyJoin();
  void EventClickedCancelApplyingGuild(std::int64_t guild);

  // Founding a guild, and the settings of the player's own guild.
  static std::optional<Cost> FoundingPrice(); // `nullopt` if the tables have no price
  void EventOpenCreateGuild();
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
  void HandleApplicants(); // requests the list of applicants if it is open
  void EventClickedShowDetail(const std::string& nickname);
  // Shows the server's answer about a player. Returns false if this window hasn't requested it.
  bool ShowMember(const std::shared_ptr<Receive_HeroOtherHeroInfo>& hero);
  static void EventClickedDeportation(std::int64_t user);
  static void EventClickedDemotion(std::int64_t user);
  static void EventClickedPromotion(std::int64_t user);
  static void EventClickedMandate(std::int64_t user);
  static void EventClickedApproveJoin(std::int64_t user);
  static void EventClickedRejectJoin(std::int64_t user);
  static void EventClickedSendMessageToAll(); // only says that this isn't offered
  static void EventClickedGuildDropOut();
  static void EventClickedCheckToEnterWar();

  bool isOpen = false;
  GuildMemberSortType sort_type = GuildMemberSortType::Base; // order of the members of the player's guild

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

  ClickedPanel clickedPanel = ClickedPanel::MyGuild;
  ManagementListType managementType = ManagementListType::Member;
  // Guild whose details are shown.
  std::shared_ptr<const RES_GuildOpponentInfoDataContainer> selectedGuildInfo;
  std::shared_ptr<Receive_HeroOtherHeroInfo> selectedMember; // member whose details are shown
  int selectedGuildIcon = 0; // mark that is ticked, but not confirmed yet
  // Options of the present results, and options for the next search.
  GuildSearchInfo currentGuildSearchInfo, nextGuildSearchInfo;
  bool noMoreInfo = false; // the last answer contained no guilds
  Ref<SceneObject> panelGuild;
  Ref<PanelSwitch> panels;
  Ref<InputField> searchInput;
  Ref<ScrollView> searchView;
  BackEntry backEntry;
  std::array<bool, static_cast<std::size_t>(GuildStatus::Count)> isPanelOpen{};
  std::array<BackEntry, static_cast<std::size_t>(GuildStatus::Count)> panelEntries;
};
