#pragma once
#include <cstdint>
#include <vector>

// The recipes that are offered now, and for which the bag holds all materials. The cheapest come first.
std::vector<std::int32_t> CraftableRecipes();
// Whether the hero can make one of them at once, without a townsperson.
bool HasRecipeAtHand();
