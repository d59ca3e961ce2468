#pragma once
#include "engine/scene/kind.h"
#include "features/shop/store_data.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class DimButton;
class UI_ItemObjectSlot;

// One of the products from which the player chooses if he buys with a ticket.
class UI_StoreScrollViewItemSelectGoods : public Component {
 public:
  static void Describe(Kind<UI_StoreScrollViewItemSelectGoods>& kind);
  void SetScrollItem(const StoreData::Goods& goods);
  void OnClickItem();

 private:
  StoreData::Goods storeItem;
  Ref<SceneObject> place;
  Ref<UI_ItemObjectSlot> itemSlot;
};

// Lists the products from which the player chooses one for a ticket.
class UI_StorePanelSelectGoods : public Component {
 public:
  static void Describe(Kind<UI_StorePanelSelectGoods>& kind);
  void OnCreate() override;

  void Open(const StoreData::Goods& asked);
  void Choose(const StoreData::Goods& goods);
  void Close() { backEntry.Close(); }

  void OnClickBuy();
  void OnClickClose() { Close(); }

 private:
  void Show();
  void Hide();

  StoreData::Goods ticket;
  Ref<SceneObject> selectedPlace, hint, grid;
  Ref<UI_ItemObjectSlot> itemSlot; // shows the chosen product
  Ref<DimButton> buyButton;
  RowPool<UI_StoreScrollViewItemSelectGoods> rows;
  BackEntry backEntry;
};
