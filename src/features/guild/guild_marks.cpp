// The panel in which the player chooses a guild's mark.
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/guild/ui_guild_manager.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/table_manager.h"
#include "ui/lists/row_pool.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"

// One mark in the grid. The row keeps only the mark's id and passes a tap on to the guild window,
// which holds the choice, so a tap does not move the tick by itself.
class UI_GuildScrollItemInSelectGuildIconPanel : public Component {
 public:
  using Self = UI_GuildScrollItemInSelectGuildIconPanel;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteChecked", &Self::checkedSprite);
    kind.Widget("SpriteLock", &Self::lockSprite);
    kind.Widget("SpriteLock/LabelLevel", &Self::lockLevelLabel);
    kind.Operation("CreateEventClickedIcon", &Self::CreateEventClickedIcon);
  }
  // Sets the tick, the lock and the button for both outcomes, so a row that is given another flag
  // keeps nothing of the former one.
  void SetScrollItem(const TableDataGuildFlag& flag, bool checked) {
    icon = flag.reference_id;
    CommonMethod::SetSprite(Object().Get<Sprite>(), flag.sprite_name);
    checkedSprite->SetActive(checked);
    // While GuildLevel() is 0, as before a guild is founded, the level counts as 1. A mark with
    // use_level 1 is then open, since 1 > 1 is false, and one with use_level 3 is locked.
    const bool locked = flag.use_level > std::max(GuildData::GuildLevel(), 1); // a new guild has level 1
    // The lambda holds copies of `locked` and the level, so the button follows a new guild level
    // only when the row is filled again.
    Object().GetOrAdd<DimButton>().AllowUnless(
        [locked, level = flag.use_level] { return locked ? Text("IDS_WhyNot_GuildLevel", level) : ""; });
    lockSprite->SetActive(locked);
    // The label is a child of SpriteLock and is hidden with it, so its text needs no condition.
    lockLevelLabel->SetText(fmt::format("LV.{}", flag.use_level));
  }
  void CreateEventClickedIcon() { UI_GuildManager::instance->EventClickedIcon(icon); }

 private:
  int icon = 0;
  Ref<SceneObject> checkedSprite, lockSprite;
  Ref<Label> lockLevelLabel;
};

COMPONENT(UI_GuildScrollItemInSelectGuildIconPanel);

class UI_GuildPanelSelectGuildIcon : public GuildView {
 public:
  using Self = UI_GuildPanelSelectGuildIcon;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteFrame/Scroll View", &Self::scrollView);
    kind.Widget("SpriteFrame/Scroll View/Grid", &Self::grid);
    kind.Operation("CreateEventClickedResult", &Self::CreateEventClickedResult);
    kind.Operation("CreateEventClickedClose", &Self::CreateEventClickedClose);
  }
  // The reset belongs to opening the panel. In Show it would also move the list each time the rows
  // are filled again.
  void OnEnable() override { scrollView->Reset(); }
  void Show() override {
    // The tick is decided here, by comparing each flag's id with the window's selected icon. A new
    // choice becomes visible when Show runs again.
    rows.Fill(TableManager::instance->tableDataGuildFlag.GetDatas(),
              "Prefabs/OutGame/Guild/ScrollItemInSelectGuildIconPanel", *grid,
              [](UI_GuildScrollItemInSelectGuildIconPanel& row, const TableDataGuildFlag* flag) {
                row.SetScrollItem(*flag, flag->reference_id == UI_GuildManager::instance->SelectedIcon());
              });
  }
  void CreateEventClickedResult() { UI_GuildManager::instance->EventClickedResultInSelectGuildIcon(); }
  void CreateEventClickedClose() {
    UI_GuildManager::instance->ClosePanel(UI_GuildManager::GuildStatus::SelectGuildIconOpened);
  }

 private:
  Ref<ScrollView> scrollView;
  Ref<SceneObject> grid;
  RowPool<UI_GuildScrollItemInSelectGuildIconPanel> rows;
};

COMPONENT(UI_GuildPanelSelectGuildIcon);
