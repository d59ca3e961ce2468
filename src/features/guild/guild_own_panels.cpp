// The player's own guild: what its members see, and what its leader and guardians can change.
#include "engine/widgets/button.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/guild/guild_member_list.h"
#include "features/guild/ui_guild_info_in_joined_panel.h"
#include "features/guild/ui_guild_manager.h"
#include "features/settings/ui_popup_name_change.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"

namespace {

// The name is chosen by players, so it is escaped before it goes into a label.
std::string GuildTitle() {
  return fmt::format("LV.{} {}", GuildData::GuildLevel(), EscapeMarkup(GuildData::GuildName()));
}

// Returns the members in the chosen order: by level, or by their last visit.
std::vector<GuildData::Member> SortedMembers() {
  using enum UI_GuildManager::GuildMemberSortType;
  // A copy is sorted, so GuildData keeps its own order, which is also the third order offered to
  // the player.
  std::vector<GuildData::Member> members = GuildData::GetMembers();
  // Sorts from the highest value down. It is stable: members of levels 40, 55 and 40 become 55, 40
  // and 40, with the two 40s in their former order, so equal rows do not change places between
  // refreshes.
  const auto sort = [&members](auto value) { std::ranges::stable_sort(members, std::greater(), value); };
  const auto order = UI_GuildManager::instance->sort_type;
  if (order == Level) sort([](const auto& member) { return member->charLevel; });
  if (order == Connection) sort([](const auto& member) { return member->visitServerDate; });
  return members;
}

// Reason why the rename button is refused. Only the leader may rename the guild, so guardians get
// the reason too. Both panels use it.
std::string WhyNotRename() {
  return GuildData::IsGuildLeader() ? "" : Text("IDS_GuildNameChange_MasterError");
}

} // namespace

// Button that changes the order of the members.
class UI_GuildPanelMyGuildJoinedSortButton : public GuildView {
 public:
  using Self = UI_GuildPanelMyGuildJoinedSortButton;

  static void Describe(Kind<Self>& kind) {
    kind.Widget(".", &Self::button);
    kind.Operation("OnClickSort", &Self::OnClickSort);
  }
  void Show() override {
    const auto order = static_cast<int>(UI_GuildManager::instance->sort_type);
    // The number of the order is part of the text's id, as in IDS_Guild_Sort_0, so renumbering the
    // enumeration would change the captions.
    button->SetText(Text(fmt::format("IDS_Guild_Sort_{}", order)));
  }
  void OnClickSort() {
    // Has to equal the number of sort types, which are numbered from 0. The order goes 0, 1, 2 and
    // back to 0, since (2 + 1) % 3 is 0.
    constexpr int orders = 3;
    auto& order = UI_GuildManager::instance->sort_type;
    order = UI_GuildManager::GuildMemberSortType{(static_cast<int>(order) + 1) % orders};
    // The order is kept in the window and shared by both member lists, so the whole window is
    // refreshed and not just this button.
    UI_GuildManager::instance->Refresh();
  }

 private:
  Ref<Button> button;
};

COMPONENT(UI_GuildPanelMyGuildJoinedSortButton);

// The main panel of a player who has a guild. Show draws everything from GuildData, while the
// buttons only pass taps to the guild window, the name popup or the shortcut menu. No button
// changes the panel directly.
class UI_GuildPanelMyGuildJoined : public GuildView {
 public:
  using Self = UI_GuildPanelMyGuildJoined;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("GuildInfo/GuildMark/Icon", &Self::mark);
    kind.Widget("GuildInfo/LabelGuildNameLevel", &Self::title);
    kind.Widget("GuildInfo/SpriteIsEnterWar", &Self::enterWar);
    kind.Widget("GuildInfo/Info", &Self::info);
    kind.Widget("GuildInfo/Buttons/GuildManagementButton", &Self::management);
    kind.Widget("GuildInfo/Buttons/GuildManagementButton/SpriteDirty", &Self::dirty);
    kind.Widget("GuildInfo/Buttons/GuildNameChangeButton", &Self::rename);
    kind.Widget("GuildInfo/Buttons/EnterWarButton", &Self::warButton);
    kind.Widget("GuildNotice/LabelContent", &Self::notice);
    kind.Widget("Scroll View", &Self::scrollView);
    kind.Widget("Scroll View/Table", &Self::members);
    kind.Operation("CreateEventOpenGuildManagement", &Self::CreateEventOpenGuildManagement);
    kind.Operation("CreateEventClickedSendMessageToAllButton",
                   &Self::CreateEventClickedSendMessageToAllButton);
    kind.Operation("CreateEventClickedGuildDropOutButton", &Self::CreateEventClickedGuildDropOutButton);
    kind.Operation("CreateEventClickedCheckToEnterWarButton", &Self::CreateEventClickedCheckToEnterWarButton);
    kind.Operation("CreateEventClickedGuildNameChangeButton", &Self::CreateEventClickedGuildNameChangeButton);
    kind.Operation("OnClickGuildAttendanceButton", &Self::OnClickGuildAttendanceButton);
    kind.Operation("OnClickGuildDonationButton", &Self::OnClickGuildDonationButton);
  }

  // Done on opening only, so a refresh by Show does not move the list while the player reads it.
  void OnEnable() override { scrollView->Reset(); }
  void Show() override;

  void CreateEventOpenGuildManagement() { UI_GuildManager::instance->EventOpenManagement(); }
  void CreateEventClickedSendMessageToAllButton() { UI_GuildManager::EventClickedSendMessageToAll(); }
  void CreateEventClickedGuildDropOutButton() { UI_GuildManager::EventClickedGuildDropOut(); }
  void CreateEventClickedCheckToEnterWarButton() { UI_GuildManager::EventClickedCheckToEnterWar(); }
  void CreateEventClickedGuildNameChangeButton() {
    UI_Common::instance->OpenNameChangeUI(NameChangeType::GUILD);
  }
  void OnClickGuildAttendanceButton() {
    // Attendance and donation are opened by the shortcut menu. Where that menu does not exist, a
    // tap does nothing.
    if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClickGuildAttendance();
  }
  void OnClickGuildDonationButton() {
    if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClickGuildDonation();
  }

 private:
  Ref<Sprite> mark;
  Ref<Label> title, notice;
  Ref<SceneObject> enterWar, dirty;
  Ref<DimButton> management, rename;
  Ref<Button> warButton;
  Ref<UI_GuildInfoInJoinedPanel> info;
  Ref<ScrollView> scrollView;
  Ref<GuildMemberList> members;
};

COMPONENT(UI_GuildPanelMyGuildJoined);

void UI_GuildPanelMyGuildJoined::Show() {
  const RES_GuildEntity& guild = GuildData::GetGuildEntity();
  const auto me = GuildData::GetMyEntity();
  // The war state below needs the player's own entry. Without it the panel is left as it was,
  // before anything has been changed.
  if (!me) return;
  CommonMethod::SetSprite(mark, GuildData::GetGuildMark());
  title->SetText(GuildTitle());
  // The sprite and the button's caption come from the same flag: with 1 the guild member is
  // entered and the button offers to leave the war.
  enterWar->SetActive(me->isEntryWar == 1);
  warButton->SetText(Text(me->isEntryWar == 1 ? "IDS_Guild_Main_LeaveWar" : "IDS_Guild_Main_EnterWar"));
  info->Show(guild);
  // An empty notice is replaced by a standard text. A written one comes from a player and is
  // therefore escaped.
  notice->SetText(guild.notice.empty() ? Text("IDS_Guild_Msg_TypeNotice") : EscapeMarkup(guild.notice));
  // The condition is a function that reads the rank when it is called, so it does not depend on
  // the rank at the time of Show.
  management->AllowUnless([] { return GuildData::HasAuthority() ? "" : Text("IDS_Guild_Unauthorized"); });
  rename->AllowUnless(WhyNotRename);
  dirty->SetActive(GuildData::GetIsApproval());
  // The same row type serves several lists. The method given here decides what its rows show.
  members->Show(SortedMembers(), &GuildMemberList::Row::SetInfoGuildMember);
}

// A tab over the lists of the guild's management.
class UI_GuildCheckBoxInManagement : public GuildView {
 public:
  using Self = UI_GuildCheckBoxInManagement;

  static void Describe(Kind<Self>& kind) {
    kind.Member("management_list_type", &Self::management_list_type);
    kind.Widget("SpriteOff", &Self::offSprite);
    kind.Operation("CreateEventOnClick", &Self::CreateEventOnClick);
  }
  void Show() override {
    // Each tab compares its own type with the window's choice and covers itself if they differ, so
    // the tabs need not know each other.
    offSprite->SetActive(UI_GuildManager::instance->ManagementList() != management_list_type);
  }
  void CreateEventOnClick() {
    UI_GuildManager::instance->EventClickedManagementListType(management_list_type);
  }

 private:
  UI_GuildManager::ManagementListType management_list_type{};
  Ref<SceneObject> offSprite;
};

COMPONENT(UI_GuildCheckBoxInManagement);

// Panel for changing the guild. The mark and the notice come from a cached copy of the settings,
// so that choices can be shown before they are saved. Name, level, members and applicants come
// from the guild's current data.
class UI_GuildPanelGuildManagement : public GuildView {
 public:
  using Self = UI_GuildPanelGuildManagement;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("GuildInfo/GuildMark/Icon", &Self::mark);
    kind.Widget("GuildInfo/LabelGuildNameLevel", &Self::title);
    kind.Widget("GuildInfo/NameChangeButton", &Self::rename);
    kind.Widget("ButtonEditNotice", &Self::notice);
    kind.Widget("GuildApplicationButton/SpriteDirty", &Self::dirty);
    kind.Widget("ScrollViewGuildMember", &Self::memberView);
    kind.Widget("ScrollViewGuildMember/Table", &Self::members);
    kind.Widget("SortButton", &Self::sortButton);
    kind.Widget("ScrollViewJoinApplied", &Self::applicantView);
    kind.Widget("ScrollViewJoinApplied/Table", &Self::applicants);
    kind.Operation("CreateEventOpenSelectGuildIcon", &Self::CreateEventOpenSelectGuildIcon);
    kind.Operation("CreateEventClickedClose", &Self::CreateEventClickedClose);
    kind.Operation("CreateEventClickedSaveButton", &Self::CreateEventClickedSaveButton);
    kind.Operation("CreateEventInput", &Self::CreateEventInput);
    kind.Operation("OnClickGuildNameChangeButton", &Self::OnClickGuildNameChangeButton);
  }

  void Show() override {
    ShowSettings();
    ShowLists();
  }

  void CreateEventOpenSelectGuildIcon() { UI_GuildManager::instance->EventOpenSelectGuildIcon(); }
  void CreateEventClickedClose() {
    UI_GuildManager::instance->ClosePanel(UI_GuildManager::GuildStatus::ManagementOpend);
  }
  void CreateEventClickedSaveButton() { UI_GuildManager::instance->EventClickedSaveGuildInfo(); }
  // Passes the field itself, so that the window can read the text. ShowSettings writes the cached
  // notice back into the field, so text that has not reached the cache is lost at the next Show.
  void CreateEventInput() { UI_GuildManager::EventInputNotice(*notice); }
  void OnClickGuildNameChangeButton() { UI_Common::instance->OpenNameChangeUI(NameChangeType::GUILD); }

 private:
  void ShowSettings() {
    const auto& settings = GuildData::GetCacheGuildInfo();
    // Uses the icon from the cached settings, unlike the main panel, which shows the guild's
    // present mark.
    CommonMethod::SetSprite(mark, GuildData::GetGuildMark(settings.icon));
    // Not escaped, because the player edits this text and must get back exactly what he has typed.
    notice->SetText(settings.notice);
  }

  // Fills both lists whichever tab is open, and then only their visibility depends on the tab. A
  // type other than Member shows the applicants.
  void ShowLists() {
    const bool showsMembers =
        UI_GuildManager::instance->ManagementList() == UI_GuildManager::ManagementListType::Member;
    memberView->Object().SetActive(showsMembers);
    // Sorting applies to members only, so the button disappears with their list.
    sortButton->SetActive(showsMembers);
    applicantView->Object().SetActive(!showsMembers);
    title->SetText(GuildTitle());
    rename->AllowUnless(WhyNotRename);
    dirty->SetActive(GuildData::GetIsApproval());
    members->Show(SortedMembers(), &GuildMemberList::Row::SetInfoGuildMemberInManagement);
    // Applicants keep the order in which GuildData holds them.
    applicants->Show(GuildData::GetApprovalList(), &GuildMemberList::Row::SetInfoJoinApplied);
  }

  Ref<Sprite> mark;
  Ref<Label> title;
  Ref<DimButton> rename;
  Ref<InputField> notice;
  Ref<SceneObject> dirty, sortButton;
  Ref<ScrollView> memberView, applicantView;
  Ref<GuildMemberList> members, applicants;
};

COMPONENT(UI_GuildPanelGuildManagement);
