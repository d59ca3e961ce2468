#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class UI_InvenScroll;
class UI_ItemObjectSlot;
class UI_PopupCombine;

// Combines an item at its highest level into one of the next grade. Materials that raise the chance of a new
// option are in the character window's selection.
class UI_PanelCombine : public Component {
 public:
  static void Describe(Kind<UI_PanelCombine>& kind);
  void OnCreate() override;

  void OpenPopup(const SharedItem& item);
  void ClosePopup();
  void ClearSelect();
  // Call when the player has made the soul stone that was missing.
  void ChangeCombineMaterialSoulStone(const SharedItem& stone);
  void ChangeCombineMaterialItem(const SharedItems& materials);

  void OnClick_CombineItem();
  void OnClick_CombineStones();

 private:
  SharedItems SortListData() const;
  void SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;

  Ref<SceneObject> combineGroup, noItemsLabel;
  Ref<UI_PopupCombine> combinePopup;
  Ref<UI_InvenScroll> scrollItem;
  SharedItem itemInfo;
};
