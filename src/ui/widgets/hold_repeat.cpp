/*
 * Calls `act` after each half second of holding. If it does nothing, heldFor keeps its value, so
 * the next frame tries again.
 */
#include "ui/widgets/hold_repeat.h"

#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/forget_clicks.h"

COMPONENT(HoldRepeat);

void HoldRepeat::OnFrame() {
  constexpr double secondsBetween = 0.5;
  if (!heldFor) return;
  *heldFor += Time().delta;
  if (*heldFor < secondsBetween || !Object().Get<Button>()->Touchable() || !act()) return;
  heldFor = 0;
  ForgetClicks(Object());
}
