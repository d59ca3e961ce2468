#pragma once
#include <vector>

#include "engine/scene/kind.h"

class Button;
class Label;
class MarketTree;
class ScrollView;
class TableLayout;
struct TableDataTradeCategory;

// Row of the tree.
class MarketTreeRow : public Component {
 public:
  static void Describe(Kind<MarketTreeRow>& kind);

  void Show(const TableDataTradeCategory& newCategory);
  void SelectSetting(bool isOpen, bool hasNodes);
  void ButtonClick();

 private:
  const TableDataTradeCategory* category = nullptr;
  Ref<Button> body;
  Ref<SceneObject> selectObject;
  Ref<Label> nameLabel;
};

// The categories of the market, as a tree with up to four levels. One path is open at a time. A touch on an
// open category closes it. Rows are created when they are first visible.
class MarketTree : public Component {
 public:
  using Row = const TableDataTradeCategory*;

  static void Describe(Kind<MarketTree>& kind);

  // Opens the category, or the first one if `category` isn't in the tree.
  void Open(Row category);
  void CategoryListitemClick(const TableDataTradeCategory& category);
  Row Opened() const { return path.empty() ? nullptr : path.back(); } // deepest open category
  // Returns the subcategories of `parent`, or the top categories if it is null.
  std::vector<Row> NodeList(Row parent) const;

 private:
  struct CategoryData {
    Row TbData = nullptr;
    Row parent = nullptr;
    Ref<MarketTreeRow> ListItemObj; // null until the row is first visible
  };

  void CategoryListSetting();
  std::vector<Row> PathTo(Row category) const; // from the top down; empty if `category` isn't in the tree
  bool IsOpen(Row category) const;
  void Arrange(bool slides);
  void ShowOpened(bool slides);
  void ShowRow(CategoryData& node, std::size_t place);

  Ref<TableLayout> table;
  Ref<ScrollView> view;
  std::vector<CategoryData> categoryData; // in the order of the table
  std::vector<Row> path; // open categories, from the top down
};
