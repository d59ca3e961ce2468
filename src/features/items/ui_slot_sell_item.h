#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class Label;
class Sprite;
enum class SellPage_SlotType : std::int32_t;

// A filter by which many pieces of equipment are picked at once, with how many it would find.
class UI_SlotSellItem : public Component {
 public:
  static void Describe(Kind<UI_SlotSellItem>& kind);
  void OnEnable() override { SetSelect(isSelected); }

  // The value is a part, or a grade less one.
  void InitSlot(ItemCategory tab, SellPage_SlotType type, int value);
  void UpdateSlot(); // the bag has changed
  void SetSelect(bool isSelect);
  void OnClick_Select();

 private:
  bool Matches(const CommonClass::ItemInfo& item) const;
  int Count() const;

  Ref<Sprite> img_icon; // only of parts
  Ref<Label> lb_name, lb_count;
  Ref<SceneObject> obj_select;
  bool isSelected = false;
  ItemCategory category = ItemCategory::NONE;
  SellPage_SlotType slotType{};
  int index = 0;
};
