#pragma once
#include "engine/scene/component.h"

enum class INVEN_SCROLL_UPDATE_TYPE : std::int32_t { INIT, RESET, REFRESH };

// The list of items in the character window.
// Not built yet.
class UI_Inventory : public Component {
 public:
  void UpdateInventory(INVEN_SCROLL_UPDATE_TYPE /*type*/) {}
};
