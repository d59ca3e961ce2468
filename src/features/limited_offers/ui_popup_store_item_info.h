/*
 * Declares a popup that callers can only reach through the static Open, which creates the window
 * before filling it.
 */
#pragma once
#include "features/shop/goods_contents.h"
#include "ui/popups/popup.h"

// Shows the contents of goods before the purchase.
class UI_PopupStoreItemInfo : public Popup {
 public:
  static void Describe(Kind<UI_PopupStoreItemInfo>& kind);

  // `goods` must not be null, because Open dereferences it.
  static void Open(const StoreData::Goods& goods);
  void ClosePopup() { CloseOwn(byCloseEvent); }

 private:
  void OpenPopup(const StoreData::StoreItem& goods);

  Ref<Label> title;
  Ref<SceneObject> grid;
  RowPool<GoodsContentRow> rows;
};
