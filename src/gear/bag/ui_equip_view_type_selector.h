#pragma once
#include "gear/bag/ui_char_equip.h"

class Button;

// Button that switches between equipment and costumes. It shows the name of the other view.
class UI_EquipViewTypeSelector : public Component {
 public:
  using View = UI_CharEquip::EQUIP_SLOT_VIEW_TYPE;

  static void Describe(Kind<UI_EquipViewTypeSelector>& kind);
  void OnCreate() override { Initialize(); }

  void Initialize() { Change(View::EQUIP); }
  void Toggle() { Change(IsCotumeViewType() ? View::EQUIP : View::COSTUME); }
  void Change(View newViewType);
  bool IsCotumeViewType() const { return currentViewType == View::COSTUME; }

 private:
  Ref<Button> changeButtonSprite;
  Ref<Label> changeButtonLabel;
  View currentViewType = View::EQUIP;
};
