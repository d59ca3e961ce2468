#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_set>
#include <vector>

struct TableDataNormal_MakeItem;

// The recipes that the player may see, as the window lists them: main tabs, their sub tabs, and the recipes
// of each. A tab begins at the row that names it, and has that row's id.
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

// Places in the three lists.
struct RecipePlace {
  std::size_t top = 0, sub = 0, item = 0;
  bool operator==(const RecipePlace&) const = default;
};

class RecipeMenu {
 public:
  RecipeMenu() = default;
  // Of a smith's own recipes, or with 0 of those that need none.
  explicit RecipeMenu(std::int32_t smith);

  const std::vector<MakeItemMainTab>& Tabs() const { return tabs; }
  // None for a place that there isn't.
  const MakeItemSubTab* SubTab(const RecipePlace& place) const;
  const TableDataNormal_MakeItem* RecipeAt(const RecipePlace& place) const;
  // The first place from there on that is switched on, in the same main tab; else that place itself.
  RecipePlace FirstShown(RecipePlace place) const;
  std::optional<RecipePlace> Find(std::int32_t recipe) const;

 private:
  std::vector<MakeItemMainTab> tabs;
};

// What has a red dot: where something can be made now.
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
