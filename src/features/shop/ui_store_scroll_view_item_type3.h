#pragma once
#include "features/shop/store_data.h"
#include "ui/lists/ui_scroll_item.h"

class Label;

// Popular goods, which are bought here or found in their category.
// Not built yet: pictures, and what can't be bought now.
class UI_StoreScrollViewItemType3 : public UI_ScrollItem<StoreData::PopularItem> {
 public:
  static void Describe(Kind<UI_StoreScrollViewItemType3>& kind);
  void SetScrollItem(const StoreData::PopularItem& popular) override;
  void OnClickBuy();

 private:
  Ref<Label> name, buyText;
  StoreData::PopularItem item;
};
