/*
 * Turns a count event into one visible numeral, chosen by the names of the child objects.
 */
#include "hud/stage/ui_count.h"

#include "core/events/common_event_bus.h"
#include "engine/animation/tween.h"
#include "hud/in_game_events.h"
#include "ui/popups/ui_common.h"

COMPONENT(UI_Count);

void UI_Count::OnStart() {
  if (!UI_Common::instance) return;
  OnCommonEvent(*this, CommonEvent::OpenPopup_Count, std::bind_front(&UI_Count::EventSetCount, this));
}

void UI_Count::EventSetCount(EventParam& eventParam) {
  Show(ValueIn<int>(eventParam));
}

void UI_Count::Show(int count) {
  // A count of 3 shows only the child "Sprite3". The 0 passed on creation matches none of the
  // numerals 5 to 1, so they are all hidden.
  const std::string wanted = fmt::format("Sprite{}", count);
  for (const auto& numeral : Object().Children()) {
    numeral->SetActive(numeral->name == wanted);
    for (const auto& tween : numeral->GetAll<Tween>()) tween->Restart();
  }
}
