#pragma once
#include <string>
#include <string_view>

#include "core/events/callbacks.h"
#include "player/items/shared_item.h"

// Returns the names of the precious items, a line each, with what would be lost. The most precious one comes
// first, because a long list is cut. Precious items are skill books, and equipment that was improved, has
// options or is of a high grade. A Heroic piece only counts while the hero's level is too low for it. Returns
// an empty text if there are none.
std::string NamesOfPrecious(const SharedItems& items);

// A step that uses items up.
struct UsingUp {
  SharedItems items;
  // Equipment that the step gives or changes. A changed piece is a copy with the same unique id.
  SharedItems gained{};
  // If set, the step can fail, and then uses the items up without giving anything. They must be equipment,
  // which the player can restore after a failure. The question names the item that would prevent the loss,
  // unless the value is empty.
  std::optional<std::string> savedBy{};
  // Keys of the question about precious items and of its title. If `savedBy` is set, other texts replace
  // them.
  std::string_view question = "IDS_UseUp_Desc", title = "IDS_UseUp_Title";
  std::string price{}; // line about what the player gets for the items; may be empty
};

// Calls `useUp`. Asks the player first if the step uses up precious items, makes his hero weaker, or gives
// equipment that he can't wear yet. The question then shows the hero before and after the step.
void AskToUseUp(const UsingUp& step, VoidVoidDelegate useUp);
inline void AskToUseUp(const SharedItems& items, VoidVoidDelegate useUp) {
  AskToUseUp(UsingUp{items}, std::move(useUp));
}

// Calls `buy`. Asks the player first if the item is equipment that his hero can't wear yet.
void AskToBuy(std::int32_t tableId, VoidVoidDelegate buy);

// Returns lines that show the hero's figures before and after a step that takes some equipment and changes
// other pieces, both times in his best equipment. Returns an empty text if the step doesn't make him weaker.
// The heading is the key of the first line.
std::string LossOfStrength(const SharedItems& lost, const SharedItems& changed = {},
                           std::string_view heading = "IDS_UseUp_Best");
