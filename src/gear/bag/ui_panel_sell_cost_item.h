#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class CountedItem;
class CountSlider;
class Label;

// Popup that sells a part of a stack for gold. Its slider starts at 0, that of UI_PanelSelectUseItem at the
// whole stack.
class UI_PanelSellCostItem : public Component {
 public:
  static void Describe(Kind<UI_PanelSellCostItem>& kind);
  void OnCreate() override;

  void OpenPopup(ItemCategory /*type*/, const SharedItem& item);
  void ClosePopup();
  void OnClick_SellCostItem();
  void OnClick_Close() { ClosePopup(); }

  bool isEnabled = false;

 private:
  void ClickedConfirmSell();
  std::int64_t Cost() const;

  Ref<SceneObject> sellCostItemGroup;
  Ref<CountedItem> itemSlot;
  Ref<CountSlider> slider;
  Ref<Label> costTextLabel;
  SharedItem itemInfo;
};
