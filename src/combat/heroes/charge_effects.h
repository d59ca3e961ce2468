#pragma once
#include <optional>

#include "engine/base/ref.h"

class SceneObject;
class UI_Buttons;
class UnitController;

// What is seen and heard while a hero of a stage or a field holds the charge button.
class ChargeEffects {
 public:
  void Start(double time);
  // In each frame of the press. Gives the seconds that it has lasted; none while it may still be a click.
  std::optional<float> ShowCharging(const UnitController& hero, Ref<UI_Buttons> pad, double now);
  // False when that is shown already.
  bool ShowFull(const UnitController& hero);
  void Release();
  // Only that of this press.
  void StopSound();

 private:
  double startChargeTime = 0;
  Ref<SceneObject> fx_charge, fx_chargeNotify, fx_chargeLoop;
  bool isSFX = false; // the sound of this press has begun
};
