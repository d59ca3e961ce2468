#pragma once
#include <string>
#include <string_view>

#include "core/events/callbacks.h"
#include "player/items/shared_item.h"

// Returns the names of the precious items, a line each, with what would be lost. Precious items are skill
// books, and equipment that was improved, has options or is of a high grade. Returns an empty text if there
// are none.
std::string NamesOfPrecious(const SharedItems& items);
// Calls `useUp`. If there are precious items, names them and asks the player first. `text` is the key of the
// question.
void AskToUseUp(const SharedItems& items, VoidVoidDelegate useUp, std::string_view text = "IDS_UseUp_Desc");
