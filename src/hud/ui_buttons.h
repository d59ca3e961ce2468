#pragma once
#include <map>

#include "combat/heroes/pc_buttons.h"
#include "engine/widgets/touch_area.h"

// The action buttons.
// Not built yet.
class UI_Buttons : public Component {
 public:
  static inline Ref<UI_Buttons> instance;

  static void Describe(Kind<UI_Buttons>&) {}
  void OnCreate() override { instance = *this; }

  void SetVehicleLock() {}
  void ClearCoolTime(E_BUTTONS /*button*/) {}
  // Where the button takes touches; none while it isn't there.
  static Ref<TouchArea> GetEventListener(E_BUTTONS button) {
    return instance ? instance->listeners[button] : nullptr;
  }
  void SetCoolTime(E_BUTTONS, float /*coolTime*/, float /*maxCool*/) {}
  void EnableUICoolTimeBtn(E_BUTTONS, bool /*isEnabled*/) {}
  void SetAutoIcon(bool /*isAutoAI*/, bool /*isAutoSkill*/) {}
  // True when the gauge is full.
  bool AccumSkillSpecialCharge(E_BUTTONS, float /*charge*/, float /*accumulationMax*/,
                               bool /*_directionPass*/) {
    return false;
  }
  void EndSkillSpecialCharge(E_BUTTONS) {}
  void ShowBtnEffect(E_BUTTONS, bool /*show*/) {}

  std::map<E_BUTTONS, Ref<TouchArea>> listeners;
  void ClearAllSkillCoolTime() {}
  void EnableSpecialSkillLight(E_BUTTONS, bool) {}
};
