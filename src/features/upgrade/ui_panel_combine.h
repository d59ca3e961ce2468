#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

// Makes a piece of equipment into one of the next grade.
// Not built yet.
class UI_PanelCombine : public Component {
 public:
  static void Describe(Kind<UI_PanelCombine>&) {}

  void OpenPopup(const SharedItem& /*item*/) {}
  void ClosePopup() {}
  void ClearSelect() {}
  void ChangeCombineMaterialSoulStone(const SharedItem& /*stone*/) {} // has just been made

  void ChangeCombineMaterialItem(const SharedItems& /*materials*/) {}

  SharedItems materialItemInfo; // what is chosen
};
