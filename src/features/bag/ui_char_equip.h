#pragma once
#include "engine/scene/component.h"
#include "player/items/item_kinds.h"

// What the hero wears, in the character window.
// Not built yet.
class UI_CharEquip : public Component {
 public:
  void SetNewMark() {}
  void SetSlotData(ItemKind /*part*/, const SharedItem& /*item*/) {} // none empties the slot
};
