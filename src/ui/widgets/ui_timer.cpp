/*
 * Listens from its start for the game's timer event, and writes the seconds that it carries as
 * minutes and seconds.
 */
#include "ui/widgets/ui_timer.h"

#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "engine/widgets/label.h"
#include "stage/run/in_game_manager.h"

COMPONENT(UI_Timer);

void UI_Timer::OnCreate() {
  label_time = Object().Get<Label>();
}

void UI_Timer::OnStart() {
  OnEvent(*this, eEventMainKey::EMK_INGAME, InGameManager::InGameEvent::SetTimer,
          [this](EventParam& event) { EventSetTimer(event); });
}

void UI_Timer::EventSetTimer(EventParam& event_param_) {
  if (!label_time) return;
  // The fraction is cut off, so 125.9 becomes 125 and shows as 2:05.
  const int seconds = Truncate<int>(event_param_.param.As<float>());
  label_time->SetText(Format("{0}:{1:00}", seconds / 60, seconds % 60));
}
