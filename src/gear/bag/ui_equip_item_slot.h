#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class UI_ItemObjectSlot;

// Slot for one part of a hero's equipment. A touch shows the details of the worn item.
class UI_EquipItemSlot : public Component {
 public:
  static void Describe(Kind<UI_EquipItemSlot>& kind);

  void SetSlot(const SharedItem& item); // null, or an item without a table id, empties the slot
  void OnClick();
  void TouchEquipItem();

  SharedItem itemInfo;
  ItemKind partType = ItemKind::HEAD;
  bool IsCostumeShopCheck = false; // true in the preview of the costume shop

 private:
  Ref<SceneObject> bgDefault;
  Ref<UI_ItemObjectSlot> itemSlot;
};
