#pragma once
#include <functional>
#include <memory>

#include "engine/scene/routine.h"

struct RES_UNPACKAGE_GACHA;

// How town and field show that a box is opened.

// Plays the bag's effect, calls `showItems`, and brings the gauge and the bag up to date.
Routine OpenBox(std::shared_ptr<RES_UNPACKAGE_GACHA> box, std::function<void()> showItems);
// Holds the input, which `goOn` has to free. The level is 0 unless the box has raised it.
void ShowBoxItems(const RES_UNPACKAGE_GACHA& box, int newLevel, const std::function<void()>& goOn);
