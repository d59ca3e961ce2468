#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

// Puts gems into the sockets of a piece of equipment.
// Not built yet.
class UI_PanelEquipGem : public Component {
 public:
  static inline Ref<UI_PanelEquipGem> instance;

  static void Describe(Kind<UI_PanelEquipGem>&) {}

  void OpenPopup(const SharedItem& /*item*/) {}
  void ClosePopup() {}
  void ClearSelect() {}
  void UpdateEquipGem(const SharedItem& /*item*/) {} // after a gem was put in
  void InitEquipGem(const SharedItem& /*item*/) {} // after one was taken out

  void ChangeEquipGemInfo(bool /*isSelected*/, const SharedItem& /*gem*/) {}
  void SelectGemEquipSlot(int /*socket*/, bool /*isSelect*/) {}
  void OnClick_AddGemSocket() {}

  int select_gem_slot = 0; // from 1; 0 for none
  SharedItem selectOptionInfo; // the gem that is tried in it
};
