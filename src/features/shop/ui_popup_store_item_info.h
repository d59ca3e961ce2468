#pragma once
#include "features/shop/store_data.h"

// What goods hold, in a popup of the shop.
// Not built yet.
class UI_PopupStoreItemInfo {
 public:
  static void Open(const StoreData::Goods& goods);
};
