#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_set>
#include <vector>

struct TableDataNormal_MakeItem;

// The visible recipes, grouped into main tabs and sub tabs. A tab begins at the table row that names it, and
// has that row's id.
struct MakeItemSubTab {
  std::int32_t Id = 0;
  std::string TabName;
  std::vector<const TableDataNormal_MakeItem*> lst;
};
struct MakeItemMainTab {
  std::int32_t Id = 0;
  std::string TabName;
  std::vector<MakeItemSubTab> lst;
};

// Indices in the lists of main tabs, sub tabs and recipes.
struct RecipePlace {
  std::size_t top = 0, sub = 0, item = 0;
  bool operator==(const RecipePlace&) const = default;
};

class RecipeMenu {
 public:
  RecipeMenu() = default;
  // Reads the recipes of that smith, or with 0 the recipes that need no smith.
  explicit RecipeMenu(std::int32_t smith);

  const std::vector<MakeItemMainTab>& Tabs() const { return tabs; }
  // `SubTab` and `RecipeAt` return null if there is nothing at that place.
  const MakeItemSubTab* SubTab(const RecipePlace& place) const;
  const TableDataNormal_MakeItem* RecipeAt(const RecipePlace& place) const;
  // Returns the first enabled recipe from `place` on, in the same main tab. Returns `place` itself if there
  // is none.
  RecipePlace FirstShown(RecipePlace place) const;
  std::optional<RecipePlace> Find(std::int32_t recipe) const;

 private:
  std::vector<MakeItemMainTab> tabs;
};

// Decides which tabs and recipes have a red dot, because the player can craft them now.
class RecipeDots {
 public:
  RecipeDots();
  bool On(const TableDataNormal_MakeItem& recipe) const;
  bool On(const MakeItemSubTab& tab) const;
  bool On(const MakeItemMainTab& tab) const;

 private:
  std::vector<const TableDataNormal_MakeItem*> craftable;
  std::unordered_set<std::int32_t> ids, groups;
};
