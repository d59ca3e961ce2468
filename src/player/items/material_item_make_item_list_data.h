#pragma once
#include <cstdint>
#include <map>
#include <vector>

// Keeps the hub's list of the recipes that the player has the materials for.
struct MaterialItemMakeItemListData {
  using Recipes = std::vector<std::int32_t>;
  using RecipesByMaterial = std::map<std::int32_t, Recipes>;

  // Fills an index that is still empty.
  static void InitDictionaryData(RecipesByMaterial& index);
  // The cheapest first.
  static void SortDictionaryList(RecipesByMaterial& index);
  // Looks again at the recipes that use a material.
  static void CanMakeItemListDataSetting(std::int32_t itemIndex, const RecipesByMaterial& index,
                                         Recipes& craftable);
};
