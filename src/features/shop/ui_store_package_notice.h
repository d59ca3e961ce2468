#pragma once
#include "features/shop/goods_contents.h"
#include "ui/hub/back_entry.h"

class GoodsPrice;

// Popup about a package before the purchase: description, contents, price, and when it can be bought again.
class UI_StorePackageNotice : public Component {
 public:
  static void Describe(Kind<UI_StorePackageNotice>& kind);

  void Open(const StoreData::Goods& asked);
  void Close() { backEntry.Close(); }
  void OnClickBuy();

 private:
  void Hide() { Object().SetActive(false); }

  StoreData::Goods goods;
  Ref<Label> desc, repurchase, buyType;
  Ref<GoodsPrice> price;
  Ref<SceneObject> grid;
  RowPool<GoodsContentRow> rows;
  BackEntry backEntry;
};
