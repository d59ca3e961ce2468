/*
 * Draws one unit as a row and turns touches into selections. SetInfo stores the unit's id in
 * `guid`, and OnClick passes it to the window together with whether the press was long. OnPress
 * has to come before OnClick, because the length is measured from `pressTime`.
 */
#include "features/guild_strength/ui_guild_strength_scroll_item.h"

#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "features/guild_strength/strength_panels.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "player/social/guild_data.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_progress_bar.h"

COMPONENT(UI_GuildStrengthScrollItem);

using Item = UI_GuildStrengthScrollItem;

namespace {

constexpr double decision_time = 0.5; // seconds after which a tap counts as a long one

} // namespace

void Item::Describe(Kind<Item>& kind) {
  kind.Widget("SpriteIcon", &Item::icon);
  kind.Widget("LabelLv", &Item::level);
  kind.Widget("LabelName", &Item::name);
  kind.Widget("LabelPossession", &Item::possession);
  kind.Widget("GuildStrengthGauge", &Item::gauge);
  kind.Widget("SpriteLock", &Item::lock);
  kind.Widget("SpriteSelectEffect", &Item::selectEffect);
  kind.Widget("SpriteCheck", &Item::check);
  kind.Widget("LabelEnableEmploy", &Item::enableEmploy);
  kind.Widget("GrowthTarget", &Item::growthTarget);
}

// A row can be filled again for another unit, so each optional part is switched on or off
// explicitly. A part left out would keep the look of the former unit.
void Item::SetInfo(const GuildStrengthMercenary& unit, bool isClicked) {
  guid = unit.GetID();
  locked = IsToBeWon(unit);
  const bool isGeneral = unit.GetMercenaryType() == GuildStrengthType::General;
  CommonMethod::SetSprite(icon, isGeneral ? unit.GetGSpritePath() : unit.GetLargeSpritePath());
  level->SetText("LV." + unit.GetLevelToString());
  name->SetText(unit.GetMonsterName());
  gauge->SetValue(unit.GetExp(), unit.GetNecessaryMaterial());
  possession->SetText(MaterialText(unit));
  level->Object().SetActive(!locked);
  lock->SetActive(locked);
  selectEffect->SetActive(isClicked);
  check->SetActive(isClicked && unit.GetMercenaryType() == GuildStrengthType::Soldier);
  // Marks the units for which OnClickReinforce would send the unlock request when a leader presses
  // it.
  enableEmploy->SetActive(locked && unit.IsMaterialFull());
  // Each kind has its own target, so one row in each tab can carry the mark.
  growthTarget->SetActive(GuildData::GetTargetID(unit.GetMercenaryType()) == guid);
}

void Item::OnPress(const Touch&) {
  pressTime = RealTime();
}

void Item::OnClick() {
  // The length is judged on release, so nothing happens while the finger is still down. Pressed at
  // 10.0 and released at 10.5 is long, released at 10.4 is a plain tap.
  UI_GuildStrengthManagementManager::instance->ClickedScrollItem(guid,
                                                                 RealTime() - pressTime >= decision_time);
}
