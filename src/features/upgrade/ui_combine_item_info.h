#pragma once
#include <array>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class DimButton;
class Label;
class UI_ItemObjectSlot;

// What a piece of equipment needs to rise a grade, and what the player adds. A stone that he lacks is made
// from lower ones.
class UI_CombineItemInfo : public Component {
 public:
  static void Describe(Kind<UI_CombineItemInfo>& kind);

  void InitInfoData(const CommonClass::ItemInfo& item);
  void SetMaterialSoulStone(const SharedItem& stone);
  void SetAddMaterialItem(const SharedItems& materials);
  void OnClick_MakeSoulStone();

 private:
  void MakeSlots();
  bool CanMakeStone() const;
  void ShowStonesHeld() const;

  Ref<Label> stoneTitle;
  Ref<SceneObject> stonePlace, icon_possible_make;
  std::vector<Ref<SceneObject>> addedPlaces; // of the sub stone and of two pieces
  Ref<UI_ItemObjectSlot> cost_slot;
  std::array<Ref<UI_ItemObjectSlot>, 3> item_slot;
  Ref<DimButton> btn_make_stone;
  std::int32_t need_cost_item_id = 0, need_cost_item_value = 0;
};
