#pragma once
#include "features/shop/store_data.h"
#include "ui/lists/ui_scroll_item.h"

class DimButton;
class GoodsPrice;
class Label;
class Picture;
class Sprite;

// Card for popular goods. A touch buys them or opens their category.
class UI_StoreScrollViewItemType3 : public UI_ScrollItem<StoreData::PopularItem> {
 public:
  static void Describe(Kind<UI_StoreScrollViewItemType3>& kind);
  void SetScrollItem(const StoreData::PopularItem& popular) override;
  void OnClickBuy();

 private:
  void ShowButton(const StoreData::StoreItem& goods);

  Ref<Picture> banner; // visible if the server has sent the name of a picture
  Ref<Sprite> picture;
  Ref<Label> name, desc, buyText;
  Ref<GoodsPrice> price;
  Ref<DimButton> button;
  StoreData::PopularItem item;
};
