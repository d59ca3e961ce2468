#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class CountedItem;
class CountSlider;
class Label;

// Sells a part of a stack for gold. It opens at none, where UI_PanelSelectUseItem opens at all.
class UI_PanelSellCostItem : public Component {
 public:
  static void Describe(Kind<UI_PanelSellCostItem>& kind);
  void OnCreate() override;

  void OpenPopup(ItemCategory type, const SharedItem& item);
  void ClosePopup();
  void OnClick_SellCostItem();
  void OnClick_Close() { ClosePopup(); }

  bool isEnabled = false;

 private:
  void ClickedConfirm_Sell();
  std::int64_t Cost() const;

  Ref<SceneObject> group_sellCostItem;
  Ref<CountedItem> item_slot;
  Ref<CountSlider> slider;
  Ref<Label> lb_costText;
  SharedItem itemInfo;
};
