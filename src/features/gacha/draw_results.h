#pragma once
#include <array>
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "player/items/shared_item.h"

// Facts about a draw's items, without the animation: the best card, the hints of the stone, and the items
// worth wearing.

// Returns the grade by which cards are compared. Draws show some items with a higher grade than their own.
int DisplayGrade(const CommonClass::ItemInfo& item);
// Returns the colour of the light behind a card of that grade. Unknown grades have the colour of the highest
// one.
Color GradeColor(int grade);
std::string GradeInfoString(int grade); // "Rare or better"

// Swaps the best card with the first one.
void PutBestFirst(SharedItems& items);
// Sorts the cards of a large draw into rows of ten. The first row has the best ten cards; each row goes from
// its lowest card to its highest.
void SortListData(SharedItems& items);

// Effects of the stone at each of its three breaks.
struct StoneStages {
  std::array<int, 3> hints{}; // grades in the text "… or better"; 0: no text
  std::array<int, 3> colors{1, 1, 1}; // grades in whose colours the stone glows
  std::optional<int> rareFrom{}; // index of the break that shows the rays of a rare item
};
StoneStages StagesFor(int bestGrade);

// Returns the items that are better than what the hero wears: the best one for each part, without costumes.
SharedItems WorthWearing(const SharedItems& items);
void Wear(const SharedItems& pieces);
