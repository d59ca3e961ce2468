#pragma once
#include <cstdint>
#include <vector>

struct CSPACKET_MAKEITEM_LIMIT_INFO;
struct TableDataNormal_MakeItem;

// Returns true if heroes of the player's class can use the recipe.
bool IsForHeroesClass(const TableDataNormal_MakeItem& recipe);
// Returns the recipes to which the game invites, the cheapest first: they are offered now, the bag holds all
// materials, and the hero can use the product.
std::vector<std::int32_t> CraftableRecipes();
// Returns true if the bag holds the materials to use the recipe so often, picked or not.
bool HoldsMaterials(const TableDataNormal_MakeItem& recipe, int times);
// Returns true if the hero has the materials for a recipe that he can craft without an NPC, and that the
// player hasn't seen in the crafting window since.
bool HasRecipeAtHand();
void MarkRecipesSeen();
// Takes the server's list of how often the hero has used recipes with a limit. The device stores those that
// he can't use any more, because the server only sends the list to the crafting window.
void KeepUsedUpRecipes(const std::vector<CSPACKET_MAKEITEM_LIMIT_INFO>& counts);
