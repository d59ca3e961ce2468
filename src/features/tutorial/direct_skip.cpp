/*
 * Lets a click close the level-up popup, but not before a second has passed since StartSkip, and
 * once per start.
 */
#include "features/tutorial/direct_skip.h"

#include "ui/popups/hero_popups.h"

COMPONENT(DirectSkip);

void DirectSkip::StartSkip(SKIPTYPE type) {
  _skiptype = type;
  Skip_st = false; // it may be armed still
  // A wait left from an earlier start would arm the click too soon.
  StopAllRoutines();
  StartRoutine(Skipst());
}

Routine DirectSkip::Skipst() {
  co_await Seconds(1);
  Skip_st = true;
}

void DirectSkip::SkipClick() {
  if (std::exchange(Skip_st, false) && _skiptype == SKIPTYPE::LEVELUP)
    CommonMethod::CreateEventClosePopupLevelUpSimple();
}
