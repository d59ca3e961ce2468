/*
 * Ignores taps on the level-up popup for one second, then lets a single tap close it.
 */
#include "gear/hero/direct_skip.h"

#include "ui/popups/hero_popups.h"

COMPONENT(DirectSkip);

void DirectSkip::StartSkip(SKIPTYPE type) {
  skipType = type;
  isSkippingAllowed = false; // taps may still be allowed from the last time
  // A wait left from an earlier start would allow taps too early.
  StopAllRoutines();
  StartRoutine(AllowSkipping());
}

Routine DirectSkip::AllowSkipping() {
  co_await Seconds(1);
  isSkippingAllowed = true;
}

void DirectSkip::SkipClick() {
  if (std::exchange(isSkippingAllowed, false) && skipType == SKIPTYPE::LEVELUP)
    CommonMethod::CreateEventClosePopupLevelUpSimple();
}
