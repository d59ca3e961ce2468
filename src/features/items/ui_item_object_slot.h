#pragma once
#include "engine/scene/component.h"
#include "player/items/item_kinds.h"

enum class ItemSlotSize : std::int32_t;

template <class T>
class Kind;

// A slot that shows an item.
// Not built yet.
class UI_ItemObjectSlot : public Component {
 public:
  static void Describe(Kind<UI_ItemObjectSlot>&) {}

  // Not built yet.
  void SetSlotData(SharedItem /*item*/, ItemSlotSize /*size*/) {}
  void SetViewOnly(bool /*isView*/) {}
};
