/*
 * Shows a popup with the stats before and after a level-up, which closes by itself or by a tap.
 * The open event fills the labels and starts two timers: one allows taps, the other asks for
 * closing. Both the tap and the second timer only post the close event, so EventClosePopupLevelUp
 * is the one place that stops the timers and runs the caller's callback.
 */
#include "gear/hero/ui_popup_level_up.h"

#include "engine/animation/tween.h"
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "player/stats/number_texts.h"
#include "player/stats/stat_value.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

COMPONENT(LevelUpMainStat_UI);
COMPONENT(UI_Popup_LevelUp);

namespace {

// Longer than the default of waitUseBtn, which leaves the player two seconds in which a tap closes
// the popup earlier.
constexpr double shownSeconds = 3;
constexpr Color risen = FromRgb(106, 223, 39), unchanged = FromRgb(244, 242, 200);

std::string PointsText(std::string_view key, int points) {
  return fmt::format("[F2E6C3FF]{} [6ADF27FF]{} {} [F2E6C3FF]{}", Text(key), points,
                     Text("IDS_LevelUp_Msg_GainedGreen"), Text("IDS_LevelUp_Msg_GainedNormal"));
}

} // namespace

void LevelUpMainStat_UI::Describe(Kind<LevelUpMainStat_UI>& kind) {
  using Self = LevelUpMainStat_UI;
  kind.Widget("lb_name", &Self::nameLabel);
  kind.Widget("lb_beforeValue", &Self::beforeValueLabel);
  kind.Widget("lb_afterValue", &Self::afterValueLabel);
  kind.Widget("lb_increaseValue", &Self::increaseValueLabel);
  kind.Widget("icon_arrow", &Self::arrowIcon);
}

// Both values have to belong to the same stat, since only the id of `before` is looked up. Without
// a table row, the labels keep what they showed.
void LevelUpMainStat_UI::SetStat(const StatV& before, const StatV& after) {
  const auto* row = TableManager::instance->tableDataStatusID.GetData(before.ID);
  if (!row) return;
  // From 12 to 15, the row shows the arrow, (3) and a green 15. If the value is the same or lower,
  // arrow and gain are hidden.
  const float gain = after.Value - before.Value;
  nameLabel->SetText(Text(row->name_kor));
  beforeValueLabel->SetText(ToText(before.Value, ""));
  afterValueLabel->SetText(ToText(after.Value, ""));
  afterValueLabel->color = gain > 0 ? risen : unchanged;
  increaseValueLabel->SetText(fmt::format("({})", ToText(gain, "")));
  increaseValueLabel->Object().SetActive(gain > 0);
  arrowIcon->SetActive(gain > 0);
}

void UI_Popup_LevelUp::Describe(Kind<UI_Popup_LevelUp>& kind) {
  using Self = UI_Popup_LevelUp;
  kind.Widget("Panel_levelUp/lb_level", &Self::levelLabel);
  kind.Widget("Panel_levelUp/lb_levelUp_Desc", &Self::levelUpDescLabel);
  kind.Widget("Panel_levelUp/lb_statPoint", &Self::statPointLabel);
  kind.Widget("Panel_levelUp/lb_skillPoint", &Self::skillPointLabel);
  kind.Widget("Panel_levelUp/lb_staminaPoint", &Self::staminaPointLabel);
  kind.Member("listUiStat", &Self::listUiStat);
  kind.Member("waitUseBtn", &Self::waitUseBtn);
  kind.Operation("OnClick_EndPopup", &Self::OnClick_EndPopup);
  kind.Operation("OnClick_ClosePopupLevelUp", &Self::OnClick_ClosePopupLevelUp);
  // Registered although no button needs it, because CallLater finds its method by this name.
  kind.Operation("UseButton", &Self::UseButton);
}

void UI_Popup_LevelUp::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_LevelUp, &UI_Popup_LevelUp::EventOpenPopupLevelUp);
  Listen(CommonEvent::ClosePopup_LevelUp, &UI_Popup_LevelUp::EventClosePopupLevelUp);
}

void UI_Popup_LevelUp::EventOpenPopupLevelUp(const EventParamPopupLevelUp& param) {
  onConfirm = param.onConfirmMethod;
  Show();
  levelLabel->SetText(fmt::format("Level {}", param.afterLv));
  levelUpDescLabel->SetText(CommonMethod::GetJobName(param.charId) + Text("IDS_LevelUp_Msg_Notice"));
  // Each level counts as one stat point and one skill point: from level 10 to 12, both lines say
  // 2.
  const int levels = param.afterLv - param.beforeLv;
  statPointLabel->SetText(PointsText("IDS_LevelUp_Msg_Stat", levels));
  skillPointLabel->SetText(PointsText("IDS_LevelUp_Msg_Skill", levels));
  staminaPointLabel->SetText("[F2E6C3FF]" + Text("IDS_LevelUp_Msg_AP"));
  // Stops at the shortest of the three lists, so that none is read past its end. Rows beyond it
  // are left as they are.
  const std::size_t known = std::min({param.beforeStat.size(), param.afterStat.size(), listUiStat.size()});
  for (std::size_t i = 0; i < known; ++i) listUiStat[i]->SetStat(param.beforeStat[i], param.afterStat[i]);
  Object().Find("Panel_levelUp")->Get<AlphaTween>()->Restart();

  isUseClick = false;
  // Stops the timers of an earlier opening, which could otherwise close the popup too soon or
  // allow taps too early.
  CancelCalls();
  CallLater("UseButton", waitUseBtn);
  CallLater("OnClick_ClosePopupLevelUp", shownSeconds);
}

void UI_Popup_LevelUp::OnClick_EndPopup() {
  if (isUseClick) OnClick_ClosePopupLevelUp();
}

void UI_Popup_LevelUp::OnClick_ClosePopupLevelUp() {
  Post(CommonEvent::ClosePopup_LevelUp);
}

void UI_Popup_LevelUp::EventClosePopupLevelUp() {
  // The event may arrive when the popup is already closed, and then there is nothing to do.
  if (!Object().Active()) return;
  CancelCalls();
  // Empties onConfirm before the callback runs, so that it runs once and can't be started again by
  // a later close event.
  CloseAndRun(std::exchange(onConfirm, {}));
}
