/*
 * The menu from which the player picks a mission package: a list and its rows, which pass their
 * choice on to the store window.
 */
#pragma once
#include "features/shop/store_data.h"
#include "ui/lists/ui_scroll_view.h"

class Label;

// Row of the menu with a mission package.
class UI_StoreMissionSelectMenuScrollViewItem : public UI_ScrollItem<StoreData::Goods> {
 public:
  static void Describe(Kind<UI_StoreMissionSelectMenuScrollViewItem>& kind);
  void SetScrollItem(const StoreData::Goods& package) override;
  void OnClickItem();

 private:
  Ref<Label> name;
  Ref<SceneObject> select, purchased, dot;
  // Kept from SetScrollItem for OnClickItem, since the goods themselves aren't stored; 0 until the
  // row is filled.
  int package = 0;
};

class UI_StoreMissionlSelectMenuScrollView
    : public UI_ScrollView<UI_StoreMissionSelectMenuScrollViewItem, StoreData::Goods> {
 public:
  static void Describe(Kind<UI_StoreMissionlSelectMenuScrollView>& kind) { kind.Extends<UI_ScrollView>(); }
};
