#pragma once
#include <functional>

#include "engine/scene/routine.h"

// Counts up to a number digit by digit, the last one first: 1, 2, 12, 22, 122. It may be shown in any way.
Routine CountUp(int number, std::function<void(int reached)> show);
