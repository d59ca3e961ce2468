#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class UI_ItemObjectSlot;

// A place on a hero for one part of equipment. A touch tells all about what is worn there.
class UI_EquipItemSlot : public Component {
 public:
  static void Describe(Kind<UI_EquipItemSlot>& kind);

  void SetSlot(const SharedItem& item); // none, or one without a table id, leaves it empty
  void OnClick();
  void TouchEquipItem();

  SharedItem itemInfo;
  ItemKind partType = ItemKind::HEAD;
  bool IsCostumeShopCheck = false; // it belongs to the preview of the costume shop

 private:
  Ref<SceneObject> bg_Default;
  Ref<UI_ItemObjectSlot> itemSlot;
};
