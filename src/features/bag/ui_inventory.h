#pragma once
#include "features/bag/ui_inven_scroll.h"

// The page of the character window that lists what the hero carries.
// Not built yet.
class UI_Inventory : public Component {
 public:
  void UpdateInventory(INVEN_SCROLL_UPDATE_TYPE /*type*/) {}

  Ref<UI_InvenScroll> scroll_item;
};
