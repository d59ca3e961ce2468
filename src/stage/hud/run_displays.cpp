/*
 * Small displays for a running stage: title, clock and stars. Apart from UI_InGameStageInfo, which
 * reads its title once at the start, they subscribe to in-game events in OnCreate and change only
 * when such an event arrives. Both timers listen to the same event and share ClockText, so they
 * show the same time.
 */
#include "stage/hud/run_displays.h"

#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "player/account/played_stage.h"
#include "stage/run/main.h"
#include "tables/stage_event_info.h"

COMPONENT(UI_InGameStageInfo);
COMPONENT(UI_InGameStageInfoNew);
COMPONENT(UI_InGameTimer);
COMPONENT(UI_Timer);
COMPONENT(UI_InGameScore);

namespace {

std::string ClockText(const EventParam& left) {
  // Fractions are cut off and negative times become 0: 125.9 gives 2:05 and -3 gives 0:00. Minutes
  // aren't split into hours, so 3600 gives 60:00.
  const int seconds = std::max(Truncate<int>(ValueIn<float>(left)), 0);
  return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

} // namespace

void UI_InGameStageInfo::Describe(Kind<UI_InGameStageInfo>& kind) {
  kind.Widget("LabelStageName", &UI_InGameStageInfo::stageNameLabel);
  kind.Widget("Background", &UI_InGameStageInfo::bgStageName);
}

void UI_InGameStageInfo::OnStart() {
  // Guild stages show neither the title nor its background.
  const bool hasTitle = PlayedStage::type != E_StageEventType::GUILD;
  SetShown(stageNameLabel, hasTitle);
  SetShown(bgStageName, hasTitle);
  // Without a running stage or a valid id there is no row to read, so the label keeps its text.
  if (hasTitle && Main::instance && Main::stageId >= 1)
    stageNameLabel->SetText(Main::Stage().NumberedTitle());
}

void UI_InGameStageInfoNew::Describe(Kind<UI_InGameStageInfoNew>& kind) {
  kind.Widget("LabelStageName", &UI_InGameStageInfoNew::title);
}

void UI_InGameStageInfoNew::OnCreate() {
  OnInGameEvent(*this, InGameEvent::SetStageInfo, &UI_InGameStageInfoNew::EventSetInfo);
}

void UI_InGameStageInfoNew::EventSetInfo(EventParam& event) {
  const auto name = ValueIn<std::string>(event);
  LogMgr::Log(LogEnum::Default, "UI_InGameStageInfoNew EventSetInfo Stage Name : {}", name);
  // The object may still be inactive, so it is switched on before the title is set.
  EventActivate(event);
  title->SetText(name);
  PostInGameEvent(InGameEvent::SetResultUIStageName).param = name;
}

void UI_InGameTimer::Describe(Kind<UI_InGameTimer>& kind) {
  kind.Widget("LabelTime", &UI_InGameTimer::clock);
}

void UI_InGameTimer::OnCreate() {
  OnInGameEvent(*this, InGameEvent::SetTimer, &UI_InGameTimer::EventSetTimer);
}

void UI_InGameTimer::EventSetTimer(EventParam& event) {
  clock->SetText(ClockText(event));
}

void UI_Timer::OnCreate() {
  timeLabel = Object().Get<Label>();
  OnInGameEvent(*this, InGameEvent::SetTimer, &UI_Timer::EventSetTimer);
}

void UI_Timer::EventSetTimer(EventParam& eventParam) {
  // The label is looked up on the object itself and may be missing.
  if (timeLabel) timeLabel->SetText(ClockText(eventParam));
}

void UI_InGameScore::OnCreate() {
  OnInGameEvent(*this, InGameEvent::SetScore, &UI_InGameScore::EventSetScore);
}

void UI_InGameScore::EventSetScore(EventParam& event) {
  constexpr std::array starSprite{"Star0/Star", "Star1/Star", "Star2/Star"};
  int earned = ValueIn<int>(event);
  // The count drops by one per star. With 2 earned, the tests see 2, 1 and 0, so the first two
  // stars are shown and the third is hidden.
  for (const auto* star : starSprite) SetShown(Object().Find(star), earned-- > 0);
}
