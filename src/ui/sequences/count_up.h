#pragma once
#include <functional>

#include "engine/scene/routine.h"

// Counts up to a number digit by digit, the last one first: 1, 2, 12, 22, 122. Calls `show` with each of
// these numbers.
Routine CountUp(int number, std::function<void(int reached)> show);
