#pragma once
#include "practice/player/hero.h"

namespace practice {

// Whether a gamble works; `rate` in ten thousandths. The news `luck` and `mischance` decide a hero's next
// one.
bool Succeeds(Hero& hero, int rate);

} // namespace practice
