#pragma once
#include <string>
#include <string_view>

#include "core/events/callbacks.h"
#include "player/items/shared_item.h"

// The precious ones among them, with what is lost with each, a line each: skill books, and pieces that have
// been worked on, have options, or are of a high grade. Empty without any.
std::string NamesOfPrecious(const SharedItems& items);
// Uses them up at once, unless something precious goes with them: then the player reads its name, and may
// keep it. Another text may say when it goes.
void AskToUseUp(const SharedItems& items, VoidVoidDelegate useUp, std::string_view text = "IDS_UseUp_Desc");
