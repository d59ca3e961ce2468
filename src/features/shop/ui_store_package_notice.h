#pragma once
#include "engine/scene/event_listener.h"
#include "features/shop/goods_contents.h"
#include "ui/hub/back_entry.h"

class GoodsPrice;

// A package before it is bought: what it says, holds and costs, and when it can be bought again.
class UI_StorePackageNotice : public Component, public EventListener {
 public:
  static void Describe(Kind<UI_StorePackageNotice>& kind);
  void OnCreate() override;

  void OnClickBuy();
  void OnClickClose() { backEntry.Close(); }

 private:
  void Open(const StoreData::Goods& asked);
  void Close() { Object().SetActive(false); }

  StoreData::Goods goods;
  Ref<Label> desc, repurchase, buyType;
  Ref<GoodsPrice> price;
  Ref<SceneObject> grid;
  RowPool<GoodsContentRow> rows;
  BackEntry backEntry;
};
