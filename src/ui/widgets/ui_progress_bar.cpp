/*
 * Fills the bar by a share and writes a matching label: a count, a percentage or a notice of
 * installation. Each setter calls Fill first and then sets the text.
 */
#include "ui/widgets/ui_progress_bar.h"

#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ProgressBar);

void UI_ProgressBar::Describe(Kind<UI_ProgressBar>& kind) {
  kind.Extends<ProgressBar>();
  kind.Widget(std::string(LB_VALUE), &UI_ProgressBar::label);
}

void UI_ProgressBar::AddParts() {
  if (!bar) bar = FindWidget<Sprite>(Object(), SPT_FOREGROUND);
  ProgressBar::AddParts();
}

void UI_ProgressBar::Fill(std::int64_t part, std::int64_t whole) {
  ProgressBar::SetValue(Share(part, whole));
  // With nothing done yet, the foreground is hidden and not just drawn at zero width.
  bar->Object().SetActive(part > 0);
}

void UI_ProgressBar::SetValue(int src, int dest) {
  Fill(src, dest);
  // A count without a maximum, such as 0/0, is not shown.
  label->Object().SetActive(dest > 0);
  label->SetText(Format("{0}/{1}", src, dest));
}

void UI_ProgressBar::SetValueDownloadProgress1(std::int64_t src, std::int64_t dest, bool isInstall) {
  Fill(src, dest);
  if (isInstall) return label->SetText(GameOption::GetDownloadLocalize("IDS_System_InstallGame"));
  // The percentage is read back from the bar, so Fill must come before it.
  label->SetText(GameOption::GetDownloadLocalize("IDS_System_Download_Button") +
                 Format(" {0:F2}%", Value() * 100));
}

void UI_ProgressBar::SetValueDownloadProgress2(std::int64_t src, std::int64_t dest, int value1, int value2) {
  // The bar follows one pair of numbers and the label shows the other.
  Fill(src, dest);
  label->SetText(Format("({0}/{1})", value1, value2));
}
