#include "gear/hero/direct_skip.h"

#include "ui/popups/hero_popups.h"

COMPONENT(DirectSkip);

void DirectSkip::StartSkip(SKIPTYPE type) {
  _skiptype = type;
  Skip_st = false; // taps may still be allowed from the last time
  StopAllRoutines();
  StartRoutine(AllowSkipping());
}

Routine DirectSkip::AllowSkipping() {
  co_await Seconds(1);
  Skip_st = true;
}

void DirectSkip::SkipClick() {
  if (std::exchange(Skip_st, false) && _skiptype == SKIPTYPE::LEVELUP)
    CommonMethod::CreateEventClosePopupLevelUpSimple();
}
