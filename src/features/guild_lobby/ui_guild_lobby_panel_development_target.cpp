/*
 * Lists the units the guild is developing, with their level, progress and a badge for the kind of
 * unit. The panel looks at GuildData every frame but refills its rows only when the list of ids,
 * levels and material differs from the one last shown. A row keeps just the unit's id and looks
 * the unit up again when it is tapped.
 */
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "player/social/guild_data.h"
#include "player/social/guild_strength_mercenary.h"
#include "tables/local_text.h"
#include "ui/lists/row_pool.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_progress_bar.h"

// A unit that the guild develops, and its progress. A tap opens the window in which members give material for
// it.
class UI_GuildLobbyPanelDevelopmentTargetItem : public Component {
 public:
  using Self = UI_GuildLobbyPanelDevelopmentTargetItem;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteIcon", &Self::icon);
    kind.Widget("LabelLevelName", &Self::levelName);
    kind.Widget("ProgressBar", &Self::material);
    kind.Widget("SpriteStrengthType", &Self::typeBack);
    kind.Widget("SpriteStrengthType/Label", &Self::type);
    kind.Operation("OnClickTarget", &Self::OnClickTarget);
  }

  void SetScrollItem(const GuildStrengthMercenary& unit) {
    id = unit.GetID();
    CommonMethod::SetSprite(icon, unit.GetSmallSpritePath());
    levelName->SetText(fmt::format("LV.{} {}", unit.GetLevelToString(), unit.GetMonsterName()));
    material->SetValue(unit.GetExp(), unit.GetNecessaryMaterial());
    const Badge badge = BadgeOf(unit.GetMercenaryType());
    typeBack->SetName(badge.back);
    type->SetText(Text(badge.name));
    type->color = badge.color;
  }

  void OnClickTarget() {
    // The unit may have left the list since the row was filled, so a missing id ends the tap
    // without opening a window. The type is taken from the list as it is now.
    const auto& targets = GuildData::GetDelvelopmentTargetList();
    const auto target = std::ranges::find(targets, id, &GuildStrengthMercenary::GetID);
    if (target != targets.end()) OpenGuildStrength(target->GetMercenaryType(), id);
  }

 private:
  struct Badge {
    // The views point to string literals, which live as long as the program, so a Badge can be
    // returned and copied without owning its text.
    std::string_view back, name;
    Color color;
  };

  static Badge BadgeOf(GuildStrengthType type) {
    if (type == GuildStrengthType::General)
      return {"text_bg_16", "IDS_GuildWar_Term_Boss", FromRgb(255, 168, 159)};
    if (type == GuildStrengthType::Soldier)
      return {"text_bg_12", "IDS_GuildWar_Term_Merc", FromRgb(255, 224, 179)};
    // Every type other than General and Soldier ends up here, including any added later.
    return {"text_bg_14", "IDS_GuildWar_Term_Tower", FromRgb(187, 237, 255)};
  }

  std::int32_t id = 0;
  Ref<Sprite> icon, typeBack;
  Ref<Label> levelName, type;
  Ref<UI_ProgressBar> material;
};

// The units that the guild develops. The list follows each change of them.
class UI_GuildLobbyPanelDevelopmentTarget : public Component {
 public:
  using Self = UI_GuildLobbyPanelDevelopmentTarget;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteTitle", &Self::title);
    kind.Widget("Grid", &Self::grid);
  }

  void OnFrame() override {
    const auto& targets = GuildData::GetDelvelopmentTargetList();
    std::vector<State> state;
    // These values are all that can trigger a refill. A unit going from {7, 3, 40} to {7, 3, 55}
    // differs in material, so the list is drawn again; a change in anything outside State, such as
    // the name, goes unnoticed.
    for (const auto& unit : targets) state.push_back({unit.GetID(), unit.GetLevel(), unit.GetExp()});
    if (state == shown) return;
    shown = std::move(state);
    title->SetActive(!targets.empty());
    rows.Fill(targets, "Prefabs/OutGame/GuildLobby/GuildLobbyPanelDevelopmentTargetItem", *grid,
              [](auto& row, const GuildStrengthMercenary& unit) { row.SetScrollItem(unit); });
  }

 private:
  using State = std::array<std::int32_t, 3>; // id, level and material

  std::vector<State> shown;
  Ref<SceneObject> title, grid;
  RowPool<UI_GuildLobbyPanelDevelopmentTargetItem> rows;
};

COMPONENT(UI_GuildLobbyPanelDevelopmentTargetItem);
COMPONENT(UI_GuildLobbyPanelDevelopmentTarget);
