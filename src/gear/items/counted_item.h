#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Label;
class UI_ItemObjectSlot;

// Shows the item in a popup that asks for an amount. Belongs to the template UI/Items/CountedItem.
class CountedItem : public Component {
 public:
  static void Describe(Kind<CountedItem>& kind);

  void Show(SharedItem item);

 private:
  Ref<SceneObject> itemParent;
  Ref<Label> itemNameLabel;
  Ref<UI_ItemObjectSlot> itemSlot;
};
