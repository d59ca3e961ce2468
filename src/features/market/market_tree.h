#pragma once
#include <vector>

#include "engine/scene/kind.h"

class Button;
class Label;
class MarketTree;
class ScrollView;
class TableLayout;
struct TableDataTradeCategory;

// A node of the tree that is seen.
class MarketTreeRow : public Component {
 public:
  static void Describe(Kind<MarketTreeRow>& kind);

  void Show(const TableDataTradeCategory& newCategory);
  void SelectSetting(bool isOpen, bool hasNodes);
  void ButtonClick();

 private:
  const TableDataTradeCategory* category = nullptr;
  Ref<Button> body;
  Ref<SceneObject> SelectObj;
  Ref<Label> NameLabel;
};

// The categories of what is traded, up to four levels deep. One node is open, with all above it; a touch on
// an open one closes it. Only the rows that have been seen exist.
class MarketTree : public Component {
 public:
  using Row = const TableDataTradeCategory*;

  static void Describe(Kind<MarketTree>& kind);

  // That category; or the first of all, if there is no such node.
  void Open(Row category);
  void CategoryListitemClick(const TableDataTradeCategory& category);
  Row Opened() const { return path.empty() ? nullptr : path.back(); } // the deepest that is open
  // Those below a category, or the uppermost.
  std::vector<Row> NodeList(Row parent) const;

 private:
  struct CategoryData {
    Row TbData = nullptr;
    Row parent = nullptr;
    Ref<MarketTreeRow> ListItemObj; // none until it is seen
  };

  void CategoryListSetting();
  std::vector<Row> PathTo(Row category) const; // from the top down; empty for no node
  bool IsOpen(Row category) const;
  void Arrange(bool slides);
  void ShowOpened(bool slides);
  void ShowRow(CategoryData& node, std::size_t place);

  Ref<TableLayout> table;
  Ref<ScrollView> view;
  std::vector<CategoryData> lstCategoryData; // in the order of the table
  std::vector<Row> path; // what is open, from the top down
};
