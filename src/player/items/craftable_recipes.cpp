/*
 * Finds the recipes that the hero can craft now, and tells whether one of them is new to the
 * player. CraftableRecipes filters the recipe table by materials, offer and used-up limits, and
 * HasRecipeAtHand compares its result with the list that MarkRecipesSeen stored. The used-up
 * recipes come from StoreUsedUpRecipes, so a limit that has been reached only takes effect after
 * that call. Both lists are kept per hero.
 */
#include "player/items/craftable_recipes.h"

#include "core/helpers/dates.h"
#include "core/settings/edition.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/seen_numbers.h"
#include "protocol/items/item_making.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"

namespace {

using Recipe = TableDataNormal_MakeItem;

// Counts the items for a material of the recipe. Equipment only counts if it is enchanted enough and neither
// worn nor locked.
int Fitting(const Recipe& recipe, std::size_t slot) {
  const std::int32_t material = recipe.Material_idx[slot];
  const ProductType type = GameItem::GetItemType_ProductType(material);
  // Other items are counted by their amount, but equipment piece by piece, since each piece has
  // its own enchantment.
  if (type != ProductType::Equip) return GameItem::instance->GetItemCount(type, material);
  const auto fits = [&](const SharedItem& item) {
    // With a `Material_UpValue` of 5, a piece at 5 fits and one at 4 doesn't.
    return item->equip_item && item->equip_item->enchant_level >= recipe.Material_UpValue[slot] &&
           GameItem::instance->IsSpare(*item);
  };
  return static_cast<int>(std::ranges::count_if(GameItem::instance->GetFindItemsFromTableID(material), fits));
}

bool IsOffered(const Recipe& recipe) {
  // A negative limit withdraws the recipe, while 0 means that there is no limit (see
  // StoreUsedUpRecipes).
  return recipe.OnOff != 0 && recipe.MakeLimit >= 0 && IsForHeroesClass(recipe) &&
         CommonMethod::CheckTimeRange(recipe.startDate, recipe.endDate, CommonMethod::GameNow());
}

SeenNumbers SeenRecipes() {
  return {"recipes", KeyOwner::Hero};
}

SeenNumbers UsedUpRecipes() {
  return {"usedUpRecipes", KeyOwner::Hero};
}

std::pair<int, int> Effort(const Recipe* recipe) {
  // Pairs compare their first number first: 2 of the first material with three kinds in all comes
  // before 5 with one kind.
  return {recipe->Material_value[0],
          std::ranges::count_if(recipe->Material_idx, [](int item) { return item != 0; })};
}

} // namespace

bool IsForHeroesClass(const Recipe& recipe) {
  // JobId 0 is for all classes.
  return recipe.JobId == 0 || recipe.JobId == UserInfo::instance().Account().LeaderCharater;
}

bool HoldsMaterials(const Recipe& recipe, int times) {
  if (!GameItem::instance) return false;
  for (std::size_t slot = 0; slot < recipe.Material_value.size(); ++slot) {
    const int needed = recipe.Material_value[slot] * times;
    // Unused slots need 0 and are skipped. Three crafts at 5 pieces each need 15 in that slot.
    if (needed > 0 && Fitting(recipe, slot) < needed) return false;
  }
  return true;
}

std::vector<std::int32_t> CraftableRecipes() {
  auto recipes = TableManager::instance->tableDataNormalMakeItem.GetDatas();
  // The capture reads the stored list once, not for each recipe.
  std::erase_if(recipes, [usedUp = UsedUpRecipes().Get()](const Recipe* recipe) {
    return !HoldsMaterials(*recipe, 1) || !IsOffered(*recipe) ||
           std::ranges::count(usedUp, recipe->reference_id) > 0;
  });
  // Recipes of equal effort keep the order of the table.
  std::ranges::stable_sort(recipes, {}, &Effort);
  std::vector<std::int32_t> ids;
  for (const Recipe* recipe : recipes) ids.push_back(recipe->reference_id);
  return ids;
}

bool HasRecipeAtHand() {
  const std::vector<std::int32_t> seen = SeenRecipes().Get();
  return std::ranges::any_of(CraftableRecipes(), [&seen](std::int32_t id) {
    if (std::ranges::count(seen, id) > 0) return false;
    // The row exists, since CraftableRecipes took the id from this same table.
    const Recipe& recipe = *TableManager::instance->tableDataNormalMakeItem.GetData(id);
    // Recipes tied to an NPC don't count as at hand. The cost matters only in the edition KW;
    // elsewhere a recipe counts even if the hero can't pay for it.
    return recipe.Npc_Id == 0 && (!IsKwEdition() || UserInfo::instance().GetGoods(
                                                        WealthType{recipe.Cost_Idx}) >= recipe.Cost_Value);
  });
}

void MarkRecipesSeen() {
  // Stores the whole list, including recipes that HasRecipeAtHand passes over because of their NPC
  // or cost.
  SeenRecipes().Set(CraftableRecipes());
}

void StoreUsedUpRecipes(const std::vector<CSPACKET_MAKEITEM_LIMIT_INFO>& counts) {
  std::vector<std::int32_t> usedUp;
  for (const auto& [id, count] : counts) {
    const auto* recipe =
        TableManager::instance->tableDataNormalMakeItem.GetData(static_cast<std::int32_t>(id));
    // With a limit of 3, a count of 3 uses the recipe up and 2 doesn't. Ids without a row are
    // skipped. The comparison is right even if the two numbers differ in signedness.
    if (recipe && recipe->MakeLimit > 0 && std::cmp_greater_equal(count, recipe->MakeLimit))
      usedUp.push_back(recipe->reference_id);
  }
  // Stored even when empty, so that recipes from an earlier list become craftable again.
  UsedUpRecipes().Set(usedUp);
}
