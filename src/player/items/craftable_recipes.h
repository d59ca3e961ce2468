#pragma once
#include <cstdint>
#include <vector>

// Returns the recipes that are offered now and for which the bag holds all materials, the cheapest first.
std::vector<std::int32_t> CraftableRecipes();
// Returns true if the hero has the materials for a recipe that he can craft without an NPC, and that the
// player hasn't seen in the crafting window since.
bool HasRecipeAtHand();
void MarkRecipesSeen();
