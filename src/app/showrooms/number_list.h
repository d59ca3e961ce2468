#pragma once
#include "ui/lists/ui_scroll_view.h"

class Label;

// The simplest list that reuses its rows. Its records are numbers.
class NumberRow : public UI_ScrollItem<int> {
 public:
  static void Describe(Kind<NumberRow>& kind);
  void SetScrollItem(const int& number) override;

 private:
  Ref<Label> label;
};

class NumberList : public UI_ScrollView<NumberRow, int> {
 public:
  static void Describe(Kind<NumberList>& kind) { kind.Extends<UI_ScrollView>(); }
  void OnCreate() override { scroll_item_prefab_name = "Prefabs/Showroom/NumberRow"; }

  // Shows `count` numbers, from 0.
  void Count(int count);
};
