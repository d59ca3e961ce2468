/*
 * Counts down to an end time that SetRemainTime derives from the server's clock. OnFrame rewrites
 * the label when the number of seconds changes. It stops once that number is 0 or Close has
 * cleared the end.
 */
#include "world/panels/ui_boss_event_dungeon.h"

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"
#include "ui/widgets/countdown.h"

COMPONENT(UI_BossEventDungeon);

void UI_BossEventDungeon::Describe(Kind<UI_BossEventDungeon>& kind) {
  kind.Widget("Right/Frame/RemainTime", &UI_BossEventDungeon::remainTimeTransform);
  kind.Widget("Right/Frame/RemainTime/RemainTimeLabel", &UI_BossEventDungeon::remainTimeLabel);
}

void UI_BossEventDungeon::Open() {
  Object().SetActive(true);
  remainTimeTransform->SetActive(false);
}

void UI_BossEventDungeon::Close() {
  end.reset();
  Object().SetActive(false);
}

void UI_BossEventDungeon::SetRemainTime(std::uint32_t seconds, int alertSeconds) {
  end = ServerTimeIn(seconds);
  alertMessageSeconds = alertSeconds;
  // No remaining time equals -1, so the call of OnFrame below writes the label at once.
  shownSeconds = -1;
  remainTimeTransform->SetActive(true);
  OnFrame();
}

// Shows the minutes that are left. A minute that has begun counts as a whole one.
void UI_BossEventDungeon::OnFrame() {
  if (!end) return;
  const std::int64_t seconds = LeftUntil(*end).total;
  if (seconds == shownSeconds) return;
  shownSeconds = seconds;
  // 119 seconds give 2, 59 give 1 and 0 gives 0.
  const std::int64_t minutes = seconds == 0 ? 0 : seconds / 60 + 1;
  remainTimeLabel->SetText(Text("IDS_Dungeon_Remain_Minite", std::to_string(minutes)));
  if (seconds == 0) return end.reset();
  if (seconds >= alertMessageSeconds) return;
  // With a limit of 0 the test above returns from now on, which keeps the warning from coming
  // twice.
  alertMessageSeconds = 0;
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Login_Title_Guide"), .text = Text("IDS_Dungeon_TimeEndMsg")});
}
