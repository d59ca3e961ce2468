#pragma once
#include "features/shop/store_data.h"
#include "ui/lists/ui_scroll_view.h"

class DimButton;
class Label;
class Sprite;
class UI_StoreMissionlSelectMenuScrollView;
struct TableDataShopCategory;

inline constexpr int popularLayout = 3; // layout of categories with popular goods

// Returns the first goods of the menu on which the active event has an effect, or null. Popular goods aren't
// searched, because their list doesn't show the event.
StoreData::Goods FirstGoodsOfEvent();

// Row of the menu with a category.
class UI_StoreNormalSelectMenuScrollViewItem : public UI_ScrollItem<const TableDataShopCategory*> {
 public:
  static void Describe(Kind<UI_StoreNormalSelectMenuScrollViewItem>& kind);
  void SetScrollItem(const TableDataShopCategory* const& row) override;
  void CreateEventOnClick();

 private:
  Ref<SceneObject> select, unselect, notice;
  Ref<Label> selectedName, name;
  Ref<Sprite> ground, icon;
  int category = 0;
};

class UI_StoreNormalSelectMenuScrollView
    : public UI_ScrollView<UI_StoreNormalSelectMenuScrollViewItem, const TableDataShopCategory*> {
 public:
  static void Describe(Kind<UI_StoreNormalSelectMenuScrollView>& kind) { kind.Extends<UI_ScrollView>(); }
  void OnEnable() override;

  int FindShopCategoryIndex(int category) const; // returns -1 if the category isn't listed
  void Reveal(int category); // scrolls to the category

 private:
  Routine RevealChosen();
};

// The menu beside the goods. Lists categories or mission packages, and has a button to switch between the
// two.
class UI_StorePanelSelectMenu : public Component {
 public:
  static void Describe(Kind<UI_StorePanelSelectMenu>& kind);
  void Show(bool showsGoods);
  void OnClickChangeStore();

 private:
  Ref<UI_StoreNormalSelectMenuScrollView> categories;
  Ref<UI_StoreMissionlSelectMenuScrollView> packages;
  Ref<SceneObject> normalStore, missionStore, lock, dot;
  std::vector<Ref<SceneObject>> ofGoods; // visible only while the menu lists goods
  Ref<Label> label;
  Ref<DimButton> button;
};
