/*
 * Draws the experience gauge and, behind it, the share that could be restored. SetEXPGauge takes
 * the hero's numbers to Show, which stores them and calls ShowLoss. ShowLoss also runs in every
 * frame and uses the stored numbers, so the loss stays current between level events.
 */
#include "gear/hero/ui_panel_exp.h"

#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "gear/hero/ui_popup_restore_exp.h"
#include "player/account/lost_exp.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelEXP);

void UI_PanelEXP::Describe(Kind<UI_PanelEXP>& kind) {
  using Self = UI_PanelEXP;
  kind.Widget("Frame/ProgressBar", &Self::expProgressBar);
  kind.Widget("Frame/ProgressBar/percent", &Self::gaugePercentText);
  kind.Widget("Frame/LostExp", &Self::lostExpObj);
  kind.Widget("Frame/LostExp/LostExpProgressBar", &Self::lostExpProgressBar);
  kind.Widget("Frame/LostExp/btn_Restore/effect", &Self::restoreEffectButton);
  kind.Operation("OnClick_RestoreExp", &Self::OnClick_RestoreExp);
}

void UI_PanelEXP::OnCreate() {
  instance = *this;
  OnChange(*this, Change::Level, [this] { SetEXPGauge(); });
}

void UI_PanelEXP::SetEXPGauge() {
  // Without a hero the gauge keeps what it showed before.
  if (const auto& hero = UserInfo::instance().Character) Show(hero->Exp, hero->NextLevelExp);
}

void UI_PanelEXP::Show(std::int64_t exp, std::int64_t need) {
  // With 1200 of 1000 the text and the gauge show 1000. A need of 0 or less is no limit, so `exp`
  // then stays as it is.
  if (need > 0) exp = std::min(exp, need); // a hero of the highest level has more than his level needs
  shownExp = exp;
  shownNeed = need;
  gaugePercentText->SetText(fmt::format("{} {} / {}", Text("IDS_Result_UITitle_Exp"),
                                        CommonMethod::GetCommaText(exp), CommonMethod::GetCommaText(need)));
  expProgressBar->SetValue(Share(exp, need));
  ShowLoss();
}

void UI_PanelEXP::ShowLoss() {
  const std::int64_t lost = ThisHero().Of<LostExp>().Amount();
  lostExpObj->SetActive(lost > 0);
  if (lost < 1) return;
  // The loss is drawn from the end of the current experience: shares of 0.6 and 0.3 fill the rear
  // gauge to 0.9. The cap matters when a large loss would pass the end, as 0.6 and 0.7 would.
  lostExpProgressBar->SetValue(std::min(Share(shownExp, shownNeed) + Share(lost, shownNeed), 1.0f));
  restoreEffectButton->SetActive(ThisHero().Of<LostExp>().IsLastHour());
}

void UI_PanelEXP::OnClick_RestoreExp() {
  const auto layout = LoadTemplate("Prefabs/OutGame/OutGame_Common/UI_PopupRestoreExp");
  // An existing popup blocks a second copy, and a missing template or parent makes the click do
  // nothing.
  if (UI_PopupRestoreExp::instance || !layout || !UI_Common::instance) return;
  layout->CopyUnder(UI_Common::instance->Object())->Get<UI_PopupRestoreExp>()->OpenPopup();
}
