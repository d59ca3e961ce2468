#pragma once
#include <cstdint>
#include <vector>

struct CSPACKET_MAKEITEM_LIMIT_INFO;
struct TableDataNormal_MakeItem;

// Returns true if heroes of the player's class can use the recipe.
bool IsForHeroesClass(const TableDataNormal_MakeItem& recipe);
// Returns the recipes that are offered now, suit the hero's class, aren't used up, and whose materials the
// bag holds. The ones that take the fewest materials come first.
std::vector<std::int32_t> CraftableRecipes();
// Returns true if the bag holds the materials for using the recipe `times` times. The player needn't have
// picked them yet.
bool HoldsMaterials(const TableDataNormal_MakeItem& recipe, int times);
// Returns true if the hero has the materials for a recipe that he can craft without an NPC, and that the
// player hasn't seen in the crafting window since.
bool HasRecipeAtHand();
void MarkRecipesSeen();
// Stores on the device which recipes the hero can't use any more. `counts` is the server's list of how often
// he has used recipes with a limit. Only the crafting window requests that list.
void StoreUsedUpRecipes(const std::vector<CSPACKET_MAKEITEM_LIMIT_INFO>& counts);
