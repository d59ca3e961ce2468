#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class Label;
class Sprite;
enum class SellPage_SlotType : std::int32_t;

// A filter that picks many items at once. Shows how many items it matches.
class UI_SlotSellItem : public Component {
 public:
  static void Describe(Kind<UI_SlotSellItem>& kind);
  void OnEnable() override { SetSelect(isSelected); }

  // `value` is a part, or a grade minus one.
  void InitSlot(ItemCategory tab, SellPage_SlotType type, int value);
  void UpdateSlot(); // call when the bag has changed
  void SetSelect(bool isSelect);
  void OnClick_Select();

 private:
  bool Matches(const CommonClass::ItemInfo& item) const;
  int Count() const;

  Ref<Sprite> img_icon; // only filters for parts have an icon
  Ref<Label> lb_name, countLabel;
  Ref<SceneObject> selectObject;
  bool isSelected = false;
  ItemCategory category = ItemCategory::NONE;
  SellPage_SlotType slotType{};
  int index = 0;
};
