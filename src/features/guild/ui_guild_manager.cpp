/*
 * Holds the state behind the guild window: the chosen tab, the panels that lie over it, and
 * whether the window is open. ShowPanelsByState gives each panel a condition once, and Refresh has
 * these conditions applied before it calls Show on the views. A function that changes a choice
 * therefore stores it and calls Refresh, and doesn't touch the panels itself. Each overlay has a
 * flag and a back entry at the same index, which Set changes together. The listeners from OnCreate
 * bring in changes of GuildData.
 */
#include "features/guild/ui_guild_manager.h"

#include "engine/widgets/input_field.h"
#include "engine/widgets/scroll_view.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "player/changes.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/panel_switch.h"

COMPONENT(UI_GuildManager);

using enum WorldMap_CM_Protocol;

void UI_GuildManager::Describe(Kind<UI_GuildManager>& kind) {
  using Self = UI_GuildManager;
  // The same object is bound twice: as the scene object that is switched on and off, and as its
  // PanelSwitch.
  kind.Widget("PanelGuild", &Self::panelGuild);
  kind.Widget("PanelGuild", &Self::panels);
  kind.Widget("PanelGuild/GuildSearch/Input", &Self::searchInput);
  kind.Widget("PanelGuild/GuildSearch/Scroll View", &Self::searchView);
  kind.Operation("Close", &Self::Close);
  kind.Operation("OnClickStrength", &Self::OnClickStrength);
}

void UI_GuildManager::OnCreate() {
  instance = *this;
  ShowPanelsByState();
  OnChange(*this, Change::Guild, [this] {
    // Close panels that the player may no longer use: the management after he has lost his rank, and the
    // founding of a guild once he is in one.
    if ((Is(GuildStatus::ManagementOpend) && !GuildData::HasAuthority()) ||
        (Is(GuildStatus::CreateGuildOpend) && GuildData::IsGuild()))
      ClosePanels();
    Refresh();
  });
  OnChange(*this, Change::OtherPlayers, [this] {
    // A guild may have refused the player's application.
    if (isOpen && clickedPanel == ClickedPanel::MyGuild && !GuildData::IsGuild()) AskForMyGuild();
  });
}

void UI_GuildManager::ShowPanelsByState() {
  using enum GuildStatus;
  const auto show = [this](std::string_view name, std::function<bool()> holds) {
    panels->ShowWhile(*panelGuild->Find(name), std::move(holds));
  };
  // The returned conditions outlive this call, so they copy their parameter. They read
  // clickedPanel and the flags through `this`, and so see the present values.
  const auto tab = [this](ClickedPanel panel) { return [this, panel] { return clickedPanel == panel; }; };
  const auto open = [this](GuildStatus panel) { return [this, panel] { return Is(panel); }; };
  const auto ownTab = [this](bool isMember) {
    return [this, isMember] {
      return clickedPanel == ClickedPanel::MyGuild && GuildData::IsGuild() == isMember;
    };
  };
  // Several conditions can hold at once. On the tab MyGuild without a guild, MyGuildNoJoined is
  // shown, Strength and MyGuildJoined are hidden, and CreateGuild can lie on top.
  show("Strength", GuildData::IsGuild);
  show("MyGuildJoined", ownTab(true));
  show("MyGuildNoJoined", ownTab(false));
  show("GuildSearch", tab(ClickedPanel::GuildSearch));
  show("EnjoySearch", tab(ClickedPanel::EnjoySearch));
  show("CreateGuild", open(CreateGuildOpend));
  show("GuildManagement", open(ManagementOpend));
  show("GuildDetailInfo", open(GuildDetailInfoOpend));
  show("SearchOption", open(SearchOptionOpened));
  show("SelectGuildIcon", open(SelectGuildIconOpened));
  show("MemberDetailInfo", open(ShowMemberInfoOpend));
}

// The entry's callback leads back here, so the back key and a close button clear the same flag.
// `Count` is no panel and would index past both arrays.
void UI_GuildManager::Set(GuildStatus panel, bool on) {
  isPanelOpen[static_cast<std::size_t>(panel)] = on;
  BackEntry& entry = panelEntries[static_cast<std::size_t>(panel)];
  if (on)
    entry.Open(UI_POPUP_STATE::GUILD_INFO, {*this, [this, panel] { Set(panel, false); }});
  else
    entry.Remove();
  Refresh();
}

void UI_GuildManager::ClosePanels() {
  // Closing the entry runs the callback from Set, which clears the flag too. Removing the entry
  // alone would leave the panel visible.
  for (BackEntry& entry : panelEntries) entry.Close();
}

void UI_GuildManager::Refresh() {
  if (!isOpen) return;
  // Visibility goes first, because the detail views expect a selected guild or member and must not
  // be shown while their panel is hidden.
  panels->OnFrame();
  for (const auto& view : panelGuild->GetAllBelow<GuildView>()) view->Show();
}

void UI_GuildManager::Open() {
  GuildData::OnOpen();
  GuildData::GetGuildSearchList().clear();
  currentGuildSearchInfo = nextGuildSearchInfo = {};
  searchInput->SetText("");
  clickedPanel = ClickedPanel::MyGuild;
  managementType = ManagementListType::Member;
  // When the window is opened from closed, isOpen is still false here, so the Refresh inside Set
  // returns at once and no view sees half-reset choices.
  ClosePanels();
  HideChat(true);
  isOpen = true;
  panelGuild->SetActive(true);
  backEntry.Open(UI_POPUP_STATE::GUILD_ATTENDANCE, {this, &UI_GuildManager::Hide});
  Refresh();
}

void UI_GuildManager::Hide() {
  backEntry.Remove(); // or a late answer would close the window once more
  ClosePanels();
  isOpen = false;
  panelGuild->SetActive(false);
  HideChat(false);
}

void UI_GuildManager::OnClickStrength(GuildStrengthType type) {
  OpenGuildStrength(type);
}

void UI_GuildManager::SelectTab(ClickedPanel panel) {
  clickedPanel = panel;
  ClosePanels();
  // Show what is already stored, then ask for newer data. GuildSearch sends a search and asks for
  // bookmarks, EnjoySearch asks only for bookmarks, and MyGuild for neither.
  Refresh();
  if (panel == ClickedPanel::MyGuild) AskForMyGuild();
  if (panel == ClickedPanel::GuildSearch) ReqGuildSearch(false);
  if (panel != ClickedPanel::MyGuild) AskForBookmarks(); // search results show whether a guild is bookmarked
}

// Requests the guild's data. For a player without a guild, requests his applications, and finds out whether a
// guild has admitted him meanwhile.
void UI_GuildManager::AskForMyGuild() {
  if (GuildData::IsGuild()) return AskToShow(*this, Request_Guild_Info(CM_GUILD_INFO));
  AskOrJoin(Request_Guild_Member_Approval_Myinfo(CM_GUILD_MEMBER_APPROVAL_MYINFO),
            {*this,
             [this] {
               // If a guild has admitted him, the second call takes the branch for members above,
               // so this doesn't repeat itself.
               if (GuildData::IsGuild()) AskForMyGuild();
             },
             Nothing});
}
