#pragma once
#include <string>

#include "core/events/callbacks.h"
#include "player/items/shared_item.h"

// Returns the names of the precious items, a line each, with what would be lost. The most precious one comes
// first, because a long list is cut. Precious items are skill books, and equipment that was improved, has
// options or is of a high grade. A Heroic piece only counts while the hero's level is too low for it. Returns
// an empty text if there are none.
std::string NamesOfPrecious(const SharedItems& items);

// Calls `useUp`. Asks the player first if any of the items is precious.
void AskToUseUp(const SharedItems& items, VoidVoidDelegate useUp);
