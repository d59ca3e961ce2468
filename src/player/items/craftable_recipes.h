#pragma once
#include <cstdint>
#include <vector>

// Returns the recipes that are offered now and for which the bag holds all materials, the cheapest first.
std::vector<std::int32_t> CraftableRecipes();
// Returns true if the hero can craft one of them at once, without a townsperson.
bool HasRecipeAtHand();
