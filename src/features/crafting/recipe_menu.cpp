/*
 * Turns the flat recipe table into a tree of main tabs, sub tabs and recipes, and works out which
 * of them get a red dot. RecipeMenu builds the tree once in its constructor, and its other methods
 * only walk it by RecipePlace. RecipeDots takes a snapshot of what can be crafted, so it must be
 * made anew to follow a change. Both keep pointers to table rows, not copies.
 */
#include "features/crafting/recipe_menu.h"

#include <algorithm>

#include "core/helpers/dates.h"
#include "core/settings/edition.h"
#include "player/account/user_info.h"
#include "player/items/craftable_recipes.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"

using Recipe = TableDataNormal_MakeItem;

namespace {

bool IsListed(const Recipe& recipe, std::int32_t smith) {
  return recipe.Npc_Id == smith && IsForHeroesClass(recipe) &&
         CommonMethod::CheckTimeRange(recipe.startDate, recipe.endDate, CommonMethod::GameNow());
}

// Returns true if the player has more than the price. Only the edition KW checks this for red dots.
bool HasMoreThanPrice(const Recipe& recipe) {
  return !IsKwEdition() || UserInfo::instance().GetGoods(WealthType{recipe.Cost_Idx}) > recipe.Cost_Value;
}

} // namespace

RecipeMenu::RecipeMenu(std::int32_t smith) {
  // Table order decides the grouping, and the row that opens a tab is also its first recipe. Rows
  // with (Main_tap, Category) of (100000, 1), (0, 0) and (0, 2) give one main tab with two sub
  // tabs, of two recipes and one. The `empty` checks open a tab even if the first listed row names
  // none. Each tab therefore holds at least one recipe, which the calls of front() rely on.
  for (const Recipe* recipe : TableManager::instance->tableDataNormalMakeItem.GetDatas()) {
    if (!IsListed(*recipe, smith)) continue;
    if (recipe->Main_tap != 0 || tabs.empty())
      tabs.push_back({recipe->reference_id, Text(recipe->Main_tap_desc), {}});
    auto& subTabs = tabs.back().lst;
    if (recipe->Main_tap != 0 || recipe->Category != 0 || subTabs.empty())
      subTabs.push_back({recipe->reference_id, Text(recipe->Category_desc), {}});
    subTabs.back().lst.push_back(recipe);
  }
}

const MakeItemSubTab* RecipeMenu::SubTab(const RecipePlace& place) const {
  if (place.top >= tabs.size() || place.sub >= tabs[place.top].lst.size()) return nullptr;
  return &tabs[place.top].lst[place.sub];
}

const Recipe* RecipeMenu::RecipeAt(const RecipePlace& place) const {
  const MakeItemSubTab* tab = SubTab(place);
  return tab && place.item < tab->lst.size() ? tab->lst[place.item] : nullptr;
}

// A sub tab whose first recipe is off is skipped as a whole. The search starts at `place.item`
// only in the first sub tab, and at 0 in later ones.
RecipePlace RecipeMenu::FirstShown(RecipePlace place) const {
  const RecipePlace wanted = place;
  for (; const MakeItemSubTab* tab = SubTab(place); ++place.sub, place.item = 0) {
    if (tab->lst.front()->OnOff == 0) continue;
    for (; place.item < tab->lst.size(); ++place.item) {
      if (tab->lst[place.item]->OnOff != 0) return place;
    }
  }
  return wanted;
}

// Finds disabled recipes too, unlike FirstShown.
std::optional<RecipePlace> RecipeMenu::Find(std::int32_t recipe) const {
  for (RecipePlace place; place.top < tabs.size(); ++place.top) {
    for (place.sub = 0; const MakeItemSubTab* tab = SubTab(place); ++place.sub) {
      const auto row = std::ranges::find(tab->lst, recipe, &ITableData::reference_id);
      place.item = static_cast<std::size_t>(row - tab->lst.begin());
      if (row != tab->lst.end()) return place;
    }
  }
  return {};
}

RecipeDots::RecipeDots() {
  for (const std::int32_t id : CraftableRecipes()) {
    const Recipe* recipe = TableManager::instance->tableDataNormalMakeItem.GetData(id);
    if (!recipe) continue;
    craftable.push_back(recipe);
    ids.insert(id);
    groups.insert(recipe->Category_group);
  }
}

bool RecipeDots::On(const Recipe& recipe) const {
  return ids.contains(recipe.reference_id) && HasMoreThanPrice(recipe);
}

// The first recipe stands for the whole sub tab: its group and its price decide.
bool RecipeDots::On(const MakeItemSubTab& tab) const {
  const Recipe& first = *tab.lst.front();
  return groups.contains(first.Category_group) && HasMoreThanPrice(first);
}

bool RecipeDots::On(const MakeItemMainTab& tab) const {
  const auto isHere = [&tab](const Recipe* recipe) {
    return std::ranges::any_of(tab.lst, [recipe](const MakeItemSubTab& sub) {
      return sub.lst.front()->Category_group == recipe->Category_group;
    });
  };
  // The first craftable recipe whose group begins one of the sub tabs stands for the main tab. Its
  // price alone is checked below.
  const auto found = std::ranges::find_if(craftable, isHere);
  if (found == craftable.end()) return false;
  const Recipe& recipe = **found;
  return !IsKwEdition() || UserInfo::instance().GetGoods(WealthType{recipe.Cost_Idx}) >= recipe.Cost_Value;
}
