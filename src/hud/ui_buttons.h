#pragma once
#include "engine/base/enum_names.h"
#include "engine/widgets/touch_area.h"

NAMED_ENUM(E_BUTTONS, std::int32_t, ATTACK, DODGE, DASH, GUARD, SWAP, SKILL1, SKILL2, SKILL3, SKILL4, SKILL5,
           AUTO, VEHICLE, CHARGE, TARGET, ITEM_QUICK_SLOT1, ITEM_QUICK_SLOT2, ITEM_QUICK_SLOT3,
           ITEM_QUICK_SLOT4)

// The action buttons.
// Not built yet.
class UI_Buttons : public Component {
 public:
  static inline Ref<UI_Buttons> instance;

  void SetVehicleLock() {}
  void ClearCoolTime(E_BUTTONS /*button*/) {}
  // Where the button takes touches; none while it isn't there.
  Ref<TouchArea> GetEventListener(E_BUTTONS /*button*/) const { return {}; }
  // True when the gauge is full.
  bool AccumSkillSpecialCharge(E_BUTTONS, float /*charge*/, float /*accumulationMax*/,
                               bool /*_directionPass*/) {
    return false;
  }
  void EndSkillSpecialCharge(E_BUTTONS) {}
  void ShowBtnEffect(E_BUTTONS, bool /*show*/) {}
};
