/*
 * Keeps a touch blocker up for as long as any opener needs it. Open and close events change
 * referenceCount, while CatchLateTouch raises the popup without counting, and its routine lowers
 * it only if the count is zero by then.
 */
#include "ui/popups/ui_controll_input_limitation.h"

#include "engine/widgets/sprite.h"

COMPONENT(UI_ControllInputLimitation);

void UI_ControllInputLimitation::Describe(Kind<UI_ControllInputLimitation>& kind) {
  kind.Widget("SpriteBG", &UI_ControllInputLimitation::buttonSprite);
}

void UI_ControllInputLimitation::RegisterEventObject() {
  using Self = UI_ControllInputLimitation;
  instance = *this;
  Listen(CommonEvent::OpenControllInputLimitation, &Self::EventOpenControlInputLimitation);
  Listen(CommonEvent::CloseControllInputLimitation, &Self::EventCloseControlInputLimitation);
}

void UI_ControllInputLimitation::EventOpenControlInputLimitation(const EventParam& param) {
  ++referenceCount;
  buttonSprite->SetAlpha(param.param.As<float>());
  Show();
}

void UI_ControllInputLimitation::CatchLateTouch() {
  if (!instance) return;
  // If other code already holds the popup open, the opacity it asked for stays.
  if (instance->referenceCount == 0) instance->buttonSprite->SetAlpha(0);
  instance->Show();
  instance->StartRoutine(instance->LowerSoon());
}

Routine UI_ControllInputLimitation::LowerSoon() {
  constexpr double secondsOfLateTouches = 0.5;
  co_await RealSeconds(secondsOfLateTouches);
  if (referenceCount == 0) Close(); // unless other code still blocks touches
}

void UI_ControllInputLimitation::EventCloseControlInputLimitation() {
  // Without the floor, a surplus close would leave -1, the next open 0, and its own close -1
  // again, so the popup would stay up.
  referenceCount = std::max(referenceCount - 1, 0);
  if (referenceCount == 0) Close();
}
