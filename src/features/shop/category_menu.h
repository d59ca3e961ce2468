#pragma once
#include "ui/lists/ui_scroll_view.h"

class DimButton;
class Label;
class Sprite;
class UI_StoreMissionlSelectMenuScrollView;
struct TableDataShopCategory;

// A category in the menu.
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

  int FindShopCategoryIndex(int category) const; // -1 when it isn't listed
  void Reveal(int category); // scrolls to it

 private:
  Routine RevealChosen();
};

// The menu beside the goods: their categories, or the packages of missions, and the way to the other one.
class UI_StorePanelSelectMenu : public Component {
 public:
  static void Describe(Kind<UI_StorePanelSelectMenu>& kind);
  void Show(bool showsGoods);
  void OnClickChangeStore();

 private:
  Ref<UI_StoreNormalSelectMenuScrollView> categories;
  Ref<UI_StoreMissionlSelectMenuScrollView> packages;
  Ref<SceneObject> normal_store, mission_store, lock, dot;
  std::vector<Ref<SceneObject>> ofGoods; // what only the lists of goods show
  Ref<Label> label;
  Ref<DimButton> button;
};
