#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/lists/unfolding.h"

class Label;
class ScrollView;
class Sprite;
class UI_ItemCollectionBookListItem;
struct TableDataCollectBookItem;

// The guide to all equipment, by hero class and kind. It needs no data from the server.
class UI_ItemCollectionBook : public Component {
 public:
  enum class ListItemType { CategoryTopRoot, CategoryTop, CategoryBottom, ItemList };

  static inline Ref<UI_ItemCollectionBook> instance;

  static void Describe(Kind<UI_ItemCollectionBook>& kind);
  void OnCreate() override;

  // Choosing a category also chooses its first subcategory. Touching a chosen root folds or unfolds its
  // subcategories.
  void SelectRootCategory(int id);
  void SelectTopCategory(int id);
  void SelectBottomCategory(int id);
  // Shows the item's details at its highest level.
  static void ItemInfoListItemClick(int itemId);
  void OnClickBack() { backEntry.Close(); }

 private:
  void CloseEvent();
  void ShowCategories();
  void SetItemInfoSlot();

  Ref<SceneObject> categoryGrid, itemGrid;
  Ref<ScrollView> itemView;
  RowPool<UI_ItemCollectionBookListItem> categoryRows, itemRows;
  Unfolding unfolding;
  int curRootCategory = 0, curTopCategory = 0, curBottomCategory = 0;
  bool isFolded = false; // true if the chosen root's subcategories are hidden
  BackEntry backEntry;
};

// A row of the guide: a category, or an item of the chosen category.
class UI_ItemCollectionBookListItem : public Component {
 public:
  static void Describe(Kind<UI_ItemCollectionBookListItem>& kind);

  void ShowCategory(const TableDataCollectBookItem& category, bool isSelected);
  void ShowItem(int itemId);
  void OnClickButton();

 private:
  UI_ItemCollectionBook::ListItemType curType{};
  int tableId = 0;
  // The backgrounds for the three depths of categories, with a selection mark each.
  std::vector<Ref<SceneObject>> looks, marks;
  std::vector<Ref<Label>> names;
  Ref<Sprite> background, icon, grade, job;
  Ref<Label> level;
};
