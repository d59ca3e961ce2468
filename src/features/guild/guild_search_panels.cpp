// The tabs for finding guilds: the search, which loads more results when the player pulls the list up, and
// the bookmarks.
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/guild/ui_guild_info_in_joined_panel.h"
#include "features/guild/ui_guild_manager.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "ui/lists/row_pool.h"
#include "ui/widgets/sprites_and_widgets.h"

// Row for one guild, used by the search and by the bookmarks. It keeps only the guild's index,
// with which a click asks the window for the details.
class UI_GuildScrollItemInGuildSearch : public Component {
 public:
  using Self = UI_GuildScrollItemInGuildSearch;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteGuildMark", &Self::mark);
    kind.Widget("GuildStateIcon", &Self::hostile);
    kind.Widget("LabelRank", &Self::rank);
    kind.Widget("LabelLevel", &Self::level);
    kind.Widget("LabelName", &Self::guildName);
    kind.Widget("LabelMaster", &Self::master);
    kind.Widget("LabelGuildMemberCount", &Self::members);
    kind.Widget("LabelApplyType", &Self::applyType);
    kind.Operation("CreateEventOnClick", &Self::CreateEventOnClick);
  }

  // Sets every widget of the row, so nothing remains from a guild that it showed before. Keep this
  // so when adding a widget.
  void SetScrollItem(const RES_GuildInfoEntity& info) {
    guildGuid = info.guildIdx;
    CommonMethod::SetSprite(mark, GuildData::GetGuildMark(info.markId));
    rank->SetText(GuildRankText(info.expRank));
    // Pads to two digits: level 7 is shown as "07." and level 12 as "12.".
    level->SetText(fmt::format("{:02}.", info.level));
    // Players choose these names, so markup in them has to appear as plain text.
    guildName->SetText(EscapeMarkup(info.name));
    master->SetText(EscapeMarkup(info.masterUserNickname));
    members->SetText(fmt::format("{} / {}", info.memberCnt, info.memberMaxCnt));
    applyType->SetText(Text(ApplyKey(GuildData::JoinTypeToApplyState(info.joinType))));
    hostile->SetActive(GuildData::IsHostileGuild(static_cast<std::uint64_t>(guildGuid)));
  }
  void CreateEventOnClick() { UI_GuildManager::instance->EventOpenGuildDetailInfo(guildGuid); }

 private:
  // A state other than CHECK and STOP reads as free admission.
  static std::string_view ApplyKey(ApplyState type) {
    if (type == ApplyState::CHECK) return "IDS_Guild_Manage_AcceptRequest";
    return type == ApplyState::STOP ? "IDS_Guild_Manage_Join_Suspend" : "IDS_Guild_Manage_Join_Free";
  }

  // Set by SetScrollItem, which has to run before a click can open the right guild.
  std::int64_t guildGuid = 0;
  Ref<Sprite> mark;
  Ref<SceneObject> hostile;
  Ref<Label> rank, level, guildName, master, members, applyType;
};

COMPONENT(UI_GuildScrollItemInGuildSearch);

// The list of guilds, which both tabs have.
class GuildList : public GuildView {
 public:
  static void Describe(Kind<GuildList>& kind) {
    kind.Widget("Scroll View", &GuildList::scrollView);
    kind.Widget("Scroll View/Grid", &GuildList::grid);
  }
  // The list starts from its beginning whenever its tab appears, instead of where the player left
  // it.
  void OnEnable() override { scrollView->Reset(); }

 protected:
  // The derived tabs differ in the list they pass from GuildData; the rows and their prefab are
  // the same.
  void List(const std::vector<RES_GuildInfoEntity>& guilds) {
    rows.Fill(guilds, "Prefabs/OutGame/Guild/GuildScrollItemInGuildSearch", *grid,
              [](UI_GuildScrollItemInGuildSearch& row, const RES_GuildInfoEntity& guild) {
                row.SetScrollItem(guild);
              });
  }

  Ref<ScrollView> scrollView;

 private:
  Ref<SceneObject> grid;
  RowPool<UI_GuildScrollItemInGuildSearch> rows;
};

// Shows the results that the window's TakeFound has stored in GuildData, and asks the window for
// more when the list is pulled.
class UI_GuildPanelGuildSearch : public GuildList {
 public:
  using Self = UI_GuildPanelGuildSearch;

  static void Describe(Kind<Self>& kind) {
    // Takes over the widgets described by GuildList, on which List and OnEnable depend.
    kind.Extends<GuildList>();
    kind.Operation("CreateEventClickedSearch", &Self::CreateEventClickedSearch);
    kind.Operation("CreateEventClickedSearchOption", &Self::CreateEventClickedSearchOption);
  }

  void Show() override { List(GuildData::GetGuildSearchList()); }

  // Needs no memory of earlier frames, because the window ignores the call while a search is
  // pending or after the results have ended.
  void OnFrame() override {
    // The value is negative when the list is pulled beyond its end: -0.8 asks for more, -0.5
    // doesn't.
    if (scrollView->WayBack().y < -dragForMore) UI_GuildManager::instance->EventScrollViewReachEndPoint();
  }

  void CreateEventClickedSearch() { UI_GuildManager::instance->EventClickedSearchButton(); }
  void CreateEventClickedSearchOption() { UI_GuildManager::instance->EventOpenSearchOption(); }

 private:
  static constexpr float dragForMore = 0.7f; // how far the list has to be pulled beyond its last row
};

COMPONENT(UI_GuildPanelGuildSearch);

// The bookmarks come as one whole list, so this tab has no loading on pull.
class UI_GuildPanelEnjoySearch : public GuildList {
 public:
  static void Describe(Kind<UI_GuildPanelEnjoySearch>& kind) { kind.Extends<GuildList>(); }

  void Show() override { List(GuildData::GetGuildEnjoyList()); }
};

COMPONENT(UI_GuildPanelEnjoySearch);

// Closing goes through the window's SearchOptionOpened status, so the panel holds no state of its
// own. It starts no search either.
class UI_GuildPanelSearchOption : public Component {
 public:
  static void Describe(Kind<UI_GuildPanelSearchOption>& kind) {
    kind.Operation("CreateEventClickedClose", &UI_GuildPanelSearchOption::CreateEventClickedClose);
  }
  void CreateEventClickedClose() {
    UI_GuildManager::instance->ClosePanel(UI_GuildManager::GuildStatus::SearchOptionOpened);
  }
};

COMPONENT(UI_GuildPanelSearchOption);
