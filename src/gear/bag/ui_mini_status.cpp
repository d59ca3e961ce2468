/*
 * Copies the current hero's power, attack, defence and experience into widgets. One component
 * fills a single row of icon, name and value; the other owns three such rows, an experience bar
 * and its label. The figures are read when InitMiniStat runs, so it must run again after they
 * change.
 */
#include "gear/bag/ui_mini_status.h"

#include "engine/base/number.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "player/stats/status_data.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_MiniStatSlot);
COMPONENT(UI_MiniStatus);

void UI_MiniStatSlot::Describe(Kind<UI_MiniStatSlot>& kind) {
  kind.Widget("Icon", &UI_MiniStatSlot::iconImage);
  kind.Widget("LB_Name", &UI_MiniStatSlot::statNameLabel);
  kind.Widget("LB_Value", &UI_MiniStatSlot::statValueLabel);
}

// The name is a text key that is looked up here, but the value is shown as given, so the caller
// must format it. Index 2 gives the sprite icon_stat_02.
void UI_MiniStatSlot::InitMiniStatSlot(int iconIndex, std::string_view name, std::string_view value) {
  iconImage->SetName(fmt::format("icon_stat_0{}", iconIndex));
  statNameLabel->SetText(Text(name));
  statValueLabel->SetText(value);
}

void UI_MiniStatus::Describe(Kind<UI_MiniStatus>& kind) {
  kind.Widget("Stat_Power", &UI_MiniStatus::slotTotalPower);
  kind.Widget("Stat_Attack", &UI_MiniStatus::slotMinDamage);
  kind.Widget("Stat_Defence", &UI_MiniStatus::slotDefense);
  kind.Widget("Bar_Exp", &UI_MiniStatus::expBar);
  kind.Widget("LB_Exp", &UI_MiniStatus::expLabel);
}

void UI_MiniStatus::InitMiniStat(std::int32_t) {
  UserInfo& user = UserInfo::instance();
  const StatusData& stats = user.GetCurrentCharacterStatusData();
  SetTotalPower(user.GetTotalPower(true));
  slotMinDamage->InitMiniStatSlot(2, "IDS_Status_AtkPower",
                                  std::to_string(Convert<std::int64_t>(stats.GetMinDamage())));
  slotDefense->InitMiniStatSlot(3, "IDS_Status_DefPower",
                                std::to_string(Convert<std::int64_t>(stats.GetDefencePoint())));

  const CharacterStatus& hero = user.GetCurrentCharacterStatus();
  // A next-level figure of 0 leaves nothing to divide by, so the bar is not touched and the label
  // shows 0.
  const bool hasNext = hero.NextLevelExp != 0;
  if (hasNext) expBar->SetValue(Share(hero.Exp, hero.NextLevelExp));
  // A hero of the highest level has more than his level needs.
  const std::int64_t exp = std::min<std::int64_t>(hero.Exp, hero.NextLevelExp);
  // With 1500 points where 1000 are needed, both halves of the label show 1000.
  expLabel->SetText(hasNext ? fmt::format("{}/{}", CommonMethod::GetCommaText(exp),
                                          CommonMethod::GetCommaText(hero.NextLevelExp))
                            : "0");
}

void UI_MiniStatus::SetTotalPower(float value) {
  slotTotalPower->InitMiniStatSlot(1, "IDS_Status_Power",
                                   CommonMethod::GetCommaText(Convert<std::int64_t>(value)));
}
