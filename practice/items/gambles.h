#pragma once
#include "practice/player/hero.h"

namespace practice {

// Returns true if the attempt succeeds; `rate` is in ten-thousandths. The debug commands `luck` and
// `mischance` decide a hero's next attempt.
bool Succeeds(Hero& hero, int rate);

} // namespace practice
