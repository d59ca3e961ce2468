// The guild window's tabs, and the contents of the first one for a player without a guild.
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/guild/ui_guild_manager.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "ui/lists/row_pool.h"
#include "ui/widgets/sprites_and_widgets.h"

// Button for one tab. A click only tells the window which tab to select, and Show takes the
// button's look from the window, so the buttons needn't know one another.
class UI_GuildSelectingButtonPanel : public GuildView {
 public:
  using Self = UI_GuildSelectingButtonPanel;

  static void Describe(Kind<Self>& kind) {
    // Which tab the button stands for comes from its description, so one class serves all tabs. A
    // button without this value would stand for the zero value of ClickedPanel.
    kind.Member("clicked_panel", &Self::clicked_panel);
    kind.Widget("SpriteOff", &Self::offSprite);
    kind.Widget("Label", &Self::label);
    kind.Operation("CreateEventOnClick", &Self::CreateEventOnClick);
  }
  void Show() override {
    const bool on = UI_GuildManager::instance->Clicked_Panel() == clicked_panel;
    // The sprite belongs to the unselected look, so it is hidden on the selected tab, while the
    // labels of the other tabs turn grey.
    offSprite->SetActive(!on);
    label->color = on ? Color(1) : FromRgb(190, 190, 190);
  }
  void CreateEventOnClick() { UI_GuildManager::instance->SelectTab(clicked_panel); }

 private:
  UI_GuildManager::ClickedPanel clicked_panel{};
  Ref<SceneObject> offSprite;
  Ref<Label> label;
};

COMPONENT(UI_GuildSelectingButtonPanel);

// Row for a guild to which the player has applied.
class UI_GuildScrollItemApplingGuild : public Component {
 public:
  using Self = UI_GuildScrollItemApplingGuild;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteGuildIcon", &Self::icon);
    kind.Widget("LabelRank", &Self::rank);
    kind.Widget("LabelLevel", &Self::level);
    kind.Widget("LabelName", &Self::guildName);
    kind.Operation("CreateEventClickedCancelApplingGuild", &Self::CreateEventClickedCancelApplingGuild);
  }
  void SetInfo(const RES_GuildInfoEntity& info) {
    // Kept for the cancel button, which has to name the guild whose application is withdrawn.
    guildGuid = info.guildIdx;
    CommonMethod::SetSprite(icon, GuildData::GetGuildMark(info.markId));
    rank->SetText(Text("IDS_Guild_Main_RankUnit", info.expRank));
    // Not padded, unlike in the search results: level 7 is shown as "7.".
    level->SetText(fmt::format("{}.", info.level));
    guildName->SetText(EscapeMarkup(info.name));
  }
  // The row doesn't remove itself. It stays until the panel is filled again from a changed
  // WaitingGuild, since the server may answer that the player has been admitted.
  void CreateEventClickedCancelApplingGuild() {
    UI_GuildManager::instance->EventClickedCancelApplyingGuild(guildGuid);
  }

 private:
  std::int64_t guildGuid = 0;
  Ref<Sprite> icon;
  Ref<Label> rank, level, guildName;
};

COMPONENT(UI_GuildScrollItemApplingGuild);

// Lists the guilds that have yet to decide on the player's application, and leads to founding one.
class UI_GuildPanelMyGuildNoJoined : public GuildView {
 public:
  using Self = UI_GuildPanelMyGuildNoJoined;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("Scroll View", &Self::scrollView);
    kind.Widget("Scroll View/Grid", &Self::grid);
    kind.Operation("CreateEventOpenCreateEventPanel", &Self::CreateEventOpenCreateEventPanel);
  }
  void OnEnable() override { scrollView->Reset(); }
  // Reads the applications from GuildData each time, so no copy here can become outdated.
  void Show() override {
    rows.Fill(
        GuildData::WaitingGuild(), "Prefabs/OutGame/Guild/GuildScrollItemApplingGuild", *grid,
        [](UI_GuildScrollItemApplingGuild& row, const RES_GuildInfoEntity& guild) { row.SetInfo(guild); });
  }
  // The window clears the name typed earlier before it opens the form.
  void CreateEventOpenCreateEventPanel() { UI_GuildManager::instance->EventOpenCreateGuild(); }

 private:
  Ref<ScrollView> scrollView;
  Ref<SceneObject> grid;
  RowPool<UI_GuildScrollItemApplingGuild> rows;
};

COMPONENT(UI_GuildPanelMyGuildNoJoined);
