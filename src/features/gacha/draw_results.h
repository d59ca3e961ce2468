#pragma once
#include <array>
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "player/items/shared_item.h"

// What a draw has brought, as far as it doesn't move: which card is the best, what the stone hints at, what
// is worth wearing.

// By which cards are told apart; higher than that of the item where a draw makes more of it.
int DisplayGrade(const CommonClass::ItemInfo& item);
// The light behind a card of that grade. A grade without a colour has that of the highest one.
Color GradeColor(int grade);
std::string GradeInfoString(int grade); // "Rare or better"

// Puts the best card first, in exchange for the one that was there.
void PutBestFirst(SharedItems& items);
// For more cards than can be told apart at once: the best ten first, and each ten from its lowest to its
// highest.
void SortListData(SharedItems& items);

// How the stone shows what is in it as it breaks, three times.
struct StoneStages {
  std::array<int, 3> hints{}; // grades that it promises; 0 for none
  std::array<int, 3> colors{1, 1, 1}; // grades in whose colours it glows
  std::optional<int> rareFrom{}; // the break that lets the rays out
};
StoneStages StagesFor(int bestGrade);

// Those that beat what the hero wears, the best one for each part. Costumes are a matter of taste.
SharedItems WorthWearing(const SharedItems& items);
void Wear(const SharedItems& pieces);
