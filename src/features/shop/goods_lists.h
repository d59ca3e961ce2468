#pragma once
#include "features/shop/store_data.h"
#include "features/shop/ui_store_scroll_view_item.h"
#include "features/shop/ui_store_scroll_view_item_type3.h"
#include "ui/lists/ui_scroll_view.h"

class ScrollView;

// The goods of the chosen category, in one of three layouts. Only the layout that the category names is
// visible.
class UI_StoreGoodsList : public UI_ScrollView<UI_StoreScrollViewItem, StoreData::Goods> {
 public:
  static void Describe(Kind<UI_StoreGoodsList>& kind);
  void Show(int category, int shownLayout);
  // Scrolls to the goods with that id, or to the first goods that contain the item with that id. Before that,
  // waits until the list has started and shows the latest goods.
  Routine Reveal(std::int32_t id);

 private:
  Ref<SceneObject> empty; // text for an empty list
  int layout = 1; // number of the visible layout: 1, 2 or 4
};

// The popular goods, side by side.
class UI_StoreScrollViewType3 : public UI_ScrollView<UI_StoreScrollViewItemType3, StoreData::PopularItem> {
 public:
  static void Describe(Kind<UI_StoreScrollViewType3>& kind);
  void OnShown(bool shown) override;
  void Show(bool isChosen);

 private:
  Routine CenterFirst();

  Ref<SceneObject> empty;
};

// Arrows at both sides of the goods. Each is visible if there are more goods on that side, and scrolls to
// them.
class UI_StoreArrows : public Component {
 public:
  static void Describe(Kind<UI_StoreArrows>& kind);
  void OnFrame() override;
  void OnClickLeft() { Turn(-1); }
  void OnClickRight() { Turn(1); }

 private:
  Ref<ScrollView> Goods() const;
  void Turn(int pages) const;

  std::vector<Ref<ScrollView>> layouts; // only one of them is visible
  Ref<SceneObject> left, right;
};
