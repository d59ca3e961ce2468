#pragma once
#include "features/shop/store_data.h"
#include "features/shop/ui_store_scroll_view_item.h"
#include "features/shop/ui_store_scroll_view_item_type3.h"
#include "ui/lists/ui_scroll_view.h"

class ScrollView;

// The goods of the chosen category, in one of three layouts. Only the one that the category names is shown.
class UI_StoreGoodsList : public UI_ScrollView<UI_StoreScrollViewItem, StoreData::Goods> {
 public:
  static void Describe(Kind<UI_StoreGoodsList>& kind);
  void Show(int category, int shownLayout);

 private:
  Ref<SceneObject> empty; // says that there is nothing
  int layout = 1; // 1, 2 or 4
};

// The popular goods, one after the other.
class UI_StoreScrollViewType3 : public UI_ScrollView<UI_StoreScrollViewItemType3, StoreData::PopularItem> {
 public:
  static void Describe(Kind<UI_StoreScrollViewType3>& kind);
  void Show(bool isChosen);

 private:
  Routine CenterFirst();

  Ref<SceneObject> empty;
};

// The arrows beside the goods, on the sides on which there are more. A touch turns to them.
class UI_StoreArrows : public Component {
 public:
  static void Describe(Kind<UI_StoreArrows>& kind);
  void OnFrame() override;
  void OnClickLeft() { Turn(-1); }
  void OnClickRight() { Turn(1); }

 private:
  Ref<ScrollView> Goods() const;
  void Turn(int pages) const;

  std::vector<Ref<ScrollView>> layouts; // of which one is shown
  Ref<SceneObject> left, right;
};
