#pragma once
#include <array>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class DimButton;
class Label;
class UI_ItemObjectSlot;

// Shows what an item needs for the next grade, and what the player adds. If he lacks the stone, a button
// makes it from lower ones.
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
  Ref<SceneObject> stonePlace, possibleMakeIcon;
  std::vector<Ref<SceneObject>> addedPlaces; // for the sub stone and two items
  Ref<UI_ItemObjectSlot> costSlot;
  std::array<Ref<UI_ItemObjectSlot>, 3> itemSlot;
  Ref<DimButton> makeStoneButton;
  std::int32_t needCostItemId = 0, needCostItemValue = 0;
};
